/*
 * Opens the two older contract pages by their addresses and reads what they show, once from a
 * contract of the back end and once from a form left in the browser's storage. The figures are
 * chosen so that the sums can be followed by hand, and the page type in the address decides
 * whether signing is offered.
 */
import { expect, test } from 'vitest'
import { club, gone, openApp, see, sees, tap } from '@tools/screen'

/**
 * Lessons left: 20 - 2 - 5 = 13. Owed: 99.9 - 30.3 = 69.6, with one price a number and the other a
 * string.
 */
const contract = {
  category: 2,
  goodsName: '一对一私教',
  totalPrice: 99.9,
  payPrice: '30.3',
  buyDate: '2026-01-02 10:00:00',
  contractTemplateId: 502,
  memberName: '顾念慈',
  memberCourse: { courseType: 1, totalNum: 20, freezeNum: 2, classNum: 5, openType: 2 },
}

test('the older signing page shows the lessons left and what is owed, and approves without the form', async () => {
  club.answer('selectMemberContract', { code: 0, info: contract })
  club.answer('managerSignContract', { code: 0 })
  await openApp({ as: 'manager', at: '/pages/Contract/saleSign?pageType=approval&memberContractId=7' })
  await see('13次')
  await see('指定日期生效')
  await see('￥69.6')
  await see('第一条 会籍使用')
  expect(sees('紧急联系人：')).toBe(false)
  await tap('上次签名')
  await tap('确认签名')
  await see('审批成功！')
  const [{ body }] = club.sentTo('managerSignContract')
  expect(body).not.toHaveProperty('memberBuyCourseQo')

  await openApp({ at: '/pages/Contract/saleSign' })
  await see('商品名称')
  await gone('确认签名')
})

test('the older preview reads what an order form has left, and only says what is missing', async () => {
  localStorage.setItem('previeWContractData', '{"goodsType":1,"ctype":2,"days":30,"times":10,"endTime":"2027-01-02"}')
  await openApp({ as: 'sales', at: '/pages/Contract/preview' })
  await see('30天 (10次)')
  await see('全款合同')
  await tap('确认签名')
  await see('请先签名')
  // With a `url` in the address the signature is no longer what is missing, so the next reminder
  // appears.
  await openApp({ at: '/pages/Contract/preview?url=x' })
  await tap('确认签名')
  await see('请先实名认证')
  await openApp({ at: '/pages/Contract/preview?pageType=preview' })
  await see('合同预览')
  await gone('确认签名')
})
