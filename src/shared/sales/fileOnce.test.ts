import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { sysUserForContracts } from '@/api/contracts'
import { NoAnswer } from '@/platform/http'
import { getDateAll } from '@/shared/lib/dates'
import { useFileOnce } from './fileOnce'

vi.mock('@/api/contracts', () => ({ sysUserForContracts: vi.fn() }))

const sale = { memberId: 7, goodsName: '年卡', price: '2980.5' }
const filed = (more: object = {}) => ({
  ...{ id: 31, goodsName: '年卡', orderPrice: 2980.5, payTime: getDateAll(new Date()) },
  ...{ json: '{"memberId":"7"}', ...more },
})
const applications = (...records: object[]) =>
  vi.mocked(sysUserForContracts).mockResolvedValue({ code: 0, info: null, page: { records } } as never)
const lost = () => Promise.reject(new NoAnswer())
const file = vi.fn(() => Promise.resolve({ code: 0, info: 32 }))

let form = effectScope()
let fileOnce: ReturnType<typeof useFileOnce>
function openForm() {
  form.stop()
  form = effectScope()
  fileOnce = form.run(useFileOnce)!
}

beforeEach(() => {
  vi.clearAllMocks()
  openForm()
})

it.each([
  ['arrived', [filed()], 31],
  ['did not arrive', [], 32],
  ['is not the one of another buyer', [filed({ json: '{"memberId":8}' })], 32],
  ['has been rejected since', [filed({ approvalStatus: 0 })], 32],
  ['is not an older one', [filed({ payTime: '2020-01-01 10:00:00' })], 32],
  ['is not one at another price, nor one without a form', [filed({ orderPrice: 2980 }), filed({ json: '' })], 32],
])('after a lost answer the application that %s', async (_, rows, id) => {
  applications(...rows)
  await expect(fileOnce(sale, lost)).rejects.toBeInstanceOf(NoAnswer)
  expect(await fileOnce(sale, file)).toBe(id)
  expect(file).toHaveBeenCalledTimes(id === 31 ? 0 : 1)
})

it('an answer without an id is as good as lost', async () => {
  applications(filed())
  const empty = () => Promise.resolve({ code: 0, info: null as never })
  await expect(fileOnce(sale, empty)).rejects.toBeInstanceOf(NoAnswer)
  expect(await fileOnce(sale, file)).toBe(31)
})

it('a refusal and a success leave nothing to look for', async () => {
  await expect(fileOnce(sale, () => Promise.resolve({ code: 500, info: 0 }))).rejects.toBeUndefined()
  await fileOnce(sale, file)
  await fileOnce(sale, file)
  expect(sysUserForContracts).not.toHaveBeenCalled()
  expect(file).toHaveBeenCalledTimes(2)
})

it('whoever leaves the form while it files, and starts over, gets the application that has arrived', async () => {
  applications(filed())
  const sent = fileOnce(sale, file)
  openForm()
  await sent
  expect(await fileOnce(sale, file)).toBe(31)
  expect(file).toHaveBeenCalledTimes(1)
})
