/*
 * Checks the order rules of vouchers without a page or a server. `formOf` turns a few voucher
 * fields into goods and a form, and finds the first check that fails. The table compares that
 * text, and the last test follows the dates through the ways of opening.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { platformOf } from '@/shared/vouchers/platforms'
import type { HandedVoucher } from '@/shared/vouchers/redemptions'
import { checksOf, formFor, goodsOf, isCounted, openWayChosen, startChosen } from './voucher'

// Forms take their start day from the clock, so it stands still on 31 January of a leap year.
beforeEach(() => vi.useFakeTimers({ now: new Date('2024-01-31T15:00:00') }))

const signed = { salesSignUrl: '/s.png', contractTemplateId: 501, managerId: 1001 }
const whole = { ...signed, memberId: 7, sex: 0, dealWayId: 1 }

/**
 * `more` goes over the finished form, so it does not change the goods or recalculate the end day.
 */
function formOf(voucher: Partial<HandedVoucher>, more: object = {}) {
  const handed = { id: 1, status: 2, goodsId: 5, goodsType: 1, dealPrice: 268, days: 30, ...voucher } as HandedVoucher
  const goods = goodsOf(handed)
  const form = { ...formFor(goods, platformOf(1)), ...more }
  const problem = checksOf(form, goods).find(([isWrong]) => isWrong)?.[1]
  return { goods, form, problem }
}

// Rows with two faults also fix the order of the checks: without signature and member, the
// signature is asked for first.
test.each([
  ['whole', {}, whole, undefined],
  ['without a signature', {}, { ...whole, salesSignUrl: '', memberId: '' }, '请先签名'],
  ['without a salesperson', {}, { ...whole, salesId: '' }, undefined],
  ['from the first visit on', {}, { ...whole, openWay: 3, startTime: '' }, undefined],
  ['from no day on', {}, { ...whole, openWay: 2, startTime: '' }, '请选择开卡时间'],
  ['that cost nothing', { dealPrice: 0 }, whole, '请输入支付金额'],
  ['a trial that cost nothing', { dealPrice: 0, cardInfo: { experienceCard: 1 } }, whole, undefined],
  ['whose price nobody knows', { dealPrice: undefined }, whole, '请输入成交金额'],
  ['a course without coaches', { goodsType: 2 }, { ...whole, salesSignUrl: '' }, '请选择上课教练'],
  ['a small group’s trial', { goodsType: 24, groupingInfo: { experienceCourse: true } }, {}, '暂不支持该类商品开单'],
  ['a gift card', { goodsType: 22 }, whole, '暂不支持该类商品开单'],
])('what speaks against the order of a voucher %s', (_, voucher, more, text) => {
  expect(formOf(voucher, more).problem).toBe(text)
})

// February 2024 has 29 days, so 30 days from 31 January end on 1 March, and from 10 February on 11
// March.
test('goods of every kind end so many days after they begin', () => {
  const { form, goods } = formOf({ goodsType: 2, courseInfo: { courseType: 1 }, time: 8 })
  expect([form.startTime, form.endTime, isCounted(goods) && goods.time]).toEqual(['2024-01-31', '2024-03-01', 8])
  openWayChosen(form, goods, 3)
  expect([form.startTime, form.endTime]).toEqual(['', ''])
  startChosen(form, goods, '2024-02-10')
  expect(form.endTime).toBe('2024-03-11')
  expect(formOf({ days: undefined }).form.endTime).toBe('2024-01-31')
})
