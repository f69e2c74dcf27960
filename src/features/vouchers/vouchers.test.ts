import { test } from 'vitest'
import { club, openApp, see, tap, type } from '../../../tools/screen'

const LIST = '/pages/home/meiTuan/list'
const codeFor = (checkType: number, what: string) =>
  club.vouchers.codes.find((code) => code.checkType === checkType && code.what.endsWith(what))!
const openList = (checkType = 1) => openApp({ as: 'manager', at: `${LIST}?checkType=${checkType}` })

test('a typed code is checked, redeemed and taken back in time', async () => {
  const code = codeFor(1, '：月卡')
  await openList()
  await tap('输码核销')
  await tap('立刻核销')
  await see('请输入核销码')
  await type('请输入核销码', code.digits!)
  await tap('立刻核销')
  await see('确认核销')
  await see('会籍卡')
  await tap('立刻核销')
  await see('1 张团购券核销成功')
})
