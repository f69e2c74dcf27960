import { beforeEach, expect, test, vi } from 'vitest'
import { h5Url } from '@/api/settings'
import { club, openApp, place, pressBack, see, sees, tap, type, until } from '@tools/screen'

const phone = vi.hoisted(() => ({ currentPosition: vi.fn(), scanCode: vi.fn() }))
vi.mock('@/platform/location', () => ({ currentPosition: phone.currentPosition }))
vi.mock('@/platform/scanner', () => ({ scanCode: phone.scanCode }))

const CODE = `${h5Url}/#/pages/Admin/teamPrivateSign/scanToPage?training:activities&trainId=2&trainQrCode=train-2`
const signed = () => club.sentTo('/staff/StaffController/train/scanCodeSign').map(({ body }) => body)

beforeEach(() => {
  vi.setSystemTime(new Date(2026, 2, 12, 14, 50))
  phone.currentPosition.mockResolvedValue({ latitude: 30.2, longitude: 120 })
  phone.scanCode.mockResolvedValue({ kind: 'QR_CODE', text: CODE })
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect: () => {} } as never)
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue('data:image/png;base64,b25l')
})

test('the manager shows a training’s code, the coach signs in with it once and has the points', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('培训管理')
  await tap('急救与AED使用')
  await see('11:00 - 12:30')
  await tap('签到码')
  await see('保存到相册')
  const asked = () => club.sentTo('/train/joinList').length
  const before = asked()
  await pressBack()
  // coming back loads the list again, which now names whoever has signed in meanwhile
  await until(() => asked() > before)

  await openApp({ as: 'coach', at: '/pages/home/points/index' })
  await tap('扫码签到')
  await tap('确定')
  await until(() => place().route === '/pages/home/TrainingData/sign')
  await tap('允许')
  await see('签到成功')
  expect(signed()).toEqual([
    expect.objectContaining({ code: 'train-2', latitude: '30.2', longitude: '120', sysUserId: 1003 }),
  ])
  expect(club.points.at(-1)).toMatchObject({ sysUserId: 1003, contents: '急救与AED使用' })

  await openApp({ at: '/pages/home/TrainingData/sign?trainQrCode=train-2' })
  await vi.advanceTimersByTimeAsync(1000)
  expect(signed()).toHaveLength(1)
  await tap('立即签到')
  await see('您已签到，请勿重复签到')
  await see('签到失败')
  await tap('重新签到')
})

test('whoever was signed in without an answer is told so', async () => {
  await openApp({ as: 'coach', at: '/pages/home/TrainingData/sign?trainId=2&trainQrCode=train-2' })
  club.fail('/train/scanCodeSign', 'after')
  await tap('立即签到')
  await tap('允许')
  await see('签到成功')
  expect(signed()).toHaveLength(1)
})

test('whoever goes on while he is being signed in hears of it there', async () => {
  await openApp({ as: 'coach', at: '/pages/home/points/index' })
  const answer = club.delay('/train/scanCodeSign')
  await tap('扫码签到')
  for (const yes of ['确定', '允许']) await tap(yes)
  await see('签到中...')
  await pressBack()
  answer()
  await see('培训签到：签到成功')
})

test('a colleague of the same name is no sign that somebody has signed in', async () => {
  const at = '/pages/home/TrainingData/sign?trainId=2&trainQrCode=train-2'
  await openApp({ as: 'coach', at })
  const works = [club.fail('/train/joinList'), club.fail('/train/scanCodeSign')]
  await tap('立即签到')
  await tap('允许')
  await see('网络异常，请重试')
  for (const work of works) work()
  club.answer('/train/joinList', { code: 0, info: { list: [{ fullName: '林可心' }] } })
  await openApp({ at })
  await tap('立即签到')
  await see('签到成功')
  expect(signed()).toHaveLength(2)
})

test('without a position nothing is sent, and the next tap asks again', async () => {
  phone.currentPosition.mockResolvedValue(undefined)
  await openApp({ as: 'coach', at: '/pages/home/TrainingData/sign?trainQrCode=train-1' })
  await tap('立即签到')
  await tap('拒绝')
  await tap('立即签到')
  await tap('允许')
  await tap('已经开启')
  expect(signed()).toEqual([])
})

test('participants are searched and paged, and counted as the list has them', async () => {
  await openApp({ as: 'manager', at: '/pages/home/TrainingData/list' })
  await tap('体态改善课程')
  await see('36')
  await type('搜索员工姓名', '湖畔')
  await see('14')
  await see('白露（湖畔）')
  await type('搜索员工姓名', '无此人')
  await see('暂无内容')
  expect(sees('白露')).toBe(false)
  await see('签到人数：--')
})
