/*
 * Checks reading, showing, comparing and adding amounts as text, and the order statuses that
 * follow from them.
 */
import { expect, test } from 'vitest'
import { canTakePayment, cents, compareMoney, money, shownStatus, statusText, sumMoney } from './money'

/**
 * In hundredths this has 18 digits, more than a number can hold exactly.
 */
const most = `${'9'.repeat(16)}.99`

test.each([
  [undefined, '0', '0.00'],
  ['', '0', '0.00'],
  ['007', '700', '007.00'],
  ['12.5', '1250', '12.50'],
  [0.05, '5', '0.05'],
  ['1234567.5', '123456750', '1,234,567.50'],
  [most, '9'.repeat(18), '9,999,999,999,999,999.99'],
  [' 8　', '800', '—'],
  ['12.', undefined, '—'],
  ['-50.00', undefined, '—'],
  ['1e3', undefined, '—'],
  ['１', undefined, '—'],
  [0.1 + 0.2, undefined, '—'],
  ['12345678901234567', undefined, '12,345,678,901,234,567.00'],
])('%j is worth %s and reads %s', (amount, worth, text) => {
  // No worth means that `cents` must throw. `money` has rules of its own: it shows 17 digits, but
  // gives "—" for the spaces around 8 that `cents` trims.
  if (worth === undefined) expect(() => cents(amount)).toThrow('金额最多16位整数、两位小数')
  else expect(cents(amount)).toBe(worth)
  expect(money(amount)).toBe(text)
})

test('amounts are compared and added to the cent, however large', () => {
  expect([compareMoney('10', '9.99'), compareMoney('0.1', '0.10'), compareMoney('7', '007.01')]).toEqual([1, 0, -1])
  // In the last sum the carry runs through all 18 nines and adds a digit in front.
  expect([sumMoney([]), sumMoney(['12.5', '0.05']), sumMoney([most, '0.01'])]).toEqual([
    '0.00',
    '12.55',
    `1${'0'.repeat(16)}.00`,
  ])
})

test.each([
  [{ orderStatus: 2, remainingAmount: '5' }, '已取消', false],
  [{ orderStatus: 3 }, '无需支付', false],
  [{ orderStatus: 1 }, '已结清', false],
  [{ orderStatus: 1, remainingAmount: '5', paidAmount: '1' }, '部分支付', true],
  [{ orderStatus: 1, remainingAmount: '5' }, '未支付', true],
  [{ orderStatus: 1, remainingAmount: '-600.00', paidAmount: '1' }, '—', false],
])('%j is %s', (order, status, canPay) => {
  // A missing remaining amount counts as 0 and so as settled, while one below zero makes
  // `statusText` throw, which the other two turn into "—" and false.
  expect([shownStatus(order), canTakePayment(order)]).toEqual([status, canPay])
  if (status === '—') expect(() => statusText(order)).toThrow()
})
