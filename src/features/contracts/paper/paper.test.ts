/*
 * Checks which texts a contract's paper shows for records of every source. A raw row usually
 * passes through one of the converters, then `readPaper` hands the record to `paperOf` and
 * flattens the resulting paper into one object keyed by label. Expectations name just the labels
 * they care about. The first test covers quotas, dates and names, the second the template's
 * switches, and the third the gift and company cards that carry their whole contract. The first
 * test fixes the clock, because some converters fall back to the current day.
 */
import { expect, test, vi } from 'vitest'
import { isOn, type SwitchRule } from '@/shared/contracts/switches'
import { fromOlderForm } from './older/older'
import { paperOf } from './paper'
import { type ContractRecord, fromApplication, fromCard, fromContract, fromForm } from './records'
import { defaultTemplate } from './templates'

const today = '2026-03-05'

/** The texts beside the labels on a contract's paper. */
function readPaper(record: ContractRecord, template: object = {}, member: object = {}) {
  // Switches that a test does not name keep their default: on for those in `defaultTemplate`,
  // while the rest, such as `iGive`, are missing and count as off.
  const paper = paperOf({ record, template: { ...defaultTemplate, ...template }, member: { ...member } })
  // A row with `rights` becomes its caption and a list of "name quota" texts; any other row
  // becomes a name and a value.
  const lines = paper.goods.map((row) =>
    'rights' in row ? [row.caption, row.rights.map(({ name, quota }) => `${name} ${quota}`)] : [row.name, row.value],
  )
  const signatures = paper.signatures.map(({ name, url }) => [name, url])
  // A row left out of the paper has no key here, while a row with an empty value keeps its key
  // with '', so the tests can tell the two apart.
  return Object.fromEntries([...paper.parties, ...paper.about, ...lines, ...paper.sale, ...signatures]) as object
}

test('each shape of a contract is drawn with its quota, its days and its names', () => {
  // A missing date becomes the current day in an approved contract, so the course without `endDay`
  // ends on 2026-03-05 only while the clock stands there.
  vi.setSystemTime(`${today}T10:00:00`)
  // Its 5 lessons and 30 days are fallbacks. An application with `buyNum: 20` gives 20节(30天), a
  // small group with `totalNumber: 10` gives 10节(30天), and one with `days: 49` of its own gives
  // 24节(49天).
  const course = { courseName: '私教', courseType: 1, buyNum: 5, days: 30 }
  // In 'a small group' the form has an `endTime` of 2027-01-01, yet the paper ends in '--',
  // because `fromForm` replaces both ends with `startDay` and `endDay`.
  const cases: [shape: string, record: ContractRecord, read: object][] = [
    [
      'a card by entries',
      fromForm({ goodsType: 1, ctype: 2, days: 30, times: 10 }),
      { 额度说明: '30天(10次)', '合同类型：': '会籍卡' },
    ],
    ['a card without limits', fromForm({ goodsType: '1', ctype: 1, days: 30, times: 10 }), { 额度说明: '30天' }],
    [
      'a course by lessons',
      fromForm({ goodsType: 2, courseType: 1, buyNum: 10, days: 60 }),
      { 额度说明: '10节(60天)' },
    ],
    ['a course by time', fromForm({ goodsType: 2, courseType: '2', days: 60 }), { 额度说明: '60天' }],
    [
      'a small group',
      fromForm({ goodsType: 24, totalNumber: 8, startDay: '2026-01-02 00:00:00', endTime: '2027-01-01' }),
      { 额度说明: '8节', '有效期：': '2026-01-02 ~ --', '合同类型：': '私教小团体' },
    ],
    ['a monthly course', fromForm({ goodsType: 10 }), { 额度说明: '--', '合同类型：': '--', '有效期：': '-- ~ --' }],
    [
      'a supplement',
      fromForm({ goodsType: 1, isSupplement: true, salesSignUrl: 'mine', repairTime: today }),
      { '销售签名：': '', '付款日期：': '' },
    ],
    ['nothing', fromForm({}), { 额度说明: '--', '姓名：': '', '性别：': '-', '售卖金额(元)': '￥' }],

    [
      'an application for a card',
      fromApplication({ category: 1, goodsType: 2, cardInfo: { name: '年卡', ctype: 2, days: 365, times: 50 } }),
      { 商品名称: '年卡', 额度说明: '365天(50次)', '合同类型：': '会籍卡' },
    ],
    [
      'for a course whose lessons were chosen',
      fromApplication({ goodsType: 2, buyNum: 20, courseInfo: course }),
      { 商品名称: '私教', 额度说明: '20节(30天)' },
    ],
    [
      'for a small group',
      fromApplication({ goodsType: 24, totalNumber: 12, courseInfo: {}, startDay: '2026-01-02', endDay: null }),
      { 额度说明: '12节', '有效期：': '2026-01-02 ~ --' },
    ],
    [
      'for a small group that is sold by lessons',
      fromApplication({ goodsType: 24, buyNum: '', totalNumber: 10, courseInfo: course, startDay: '2026-01-02' }),
      { 额度说明: '10节(30天)', '有效期：': '2026-01-02 ~ --' },
    ],
    [
      'for a small group whose two numbers differ',
      fromApplication({ goodsType: 24, buyNum: '8', totalNumber: '24', days: 49, courseInfo: course }),
      { 额度说明: '24节(49天)' },
    ],
    [
      'for a small group that runs for a time',
      fromApplication({ goodsType: 24, totalNumber: 12, courseInfo: { courseType: 2, days: 24 } }),
      { 额度说明: '12节' },
    ],
    [
      'one on the older preview',
      fromOlderForm({ goodsType: 24, courseType: 2, buyNum: '8', totalNumber: '12', days: 24 }),
      { 额度说明: '12节' },
    ],

    [
      'an approved card',
      fromContract({
        totalPrice: 500,
        payWay: '微信',
        buyDate: today,
        memberCard: { ctype: 1, totalTimeLimit: 365, openType: 3 },
      }),
      {
        额度说明: '365天(不限次)',
        '售卖金额(元)': '￥500',
        '生效方式：': '到店生效',
        '支付方式：': '微信',
        '付款日期：': today,
      },
    ],
    [
      'an approved course without days',
      fromContract({
        category: 2,
        memberCourse: { courseType: 1, totalNum: 9, days: 90, startDay: '2026-01-02', open: 2 },
      }),
      { 额度说明: '9节(90天)', '有效期：': `2026-01-02 ~ ${today}`, '生效方式：': '指定日期生效' },
    ],
    [
      'an approved small group',
      fromContract({ goodsName: 'old', memberGrouping: '{"num":6,"groupingName":"小班","startDay":"2026-01-02"}' }),
      { 商品名称: '小班', 额度说明: '6节', '生效方式：': '立即生效', '合同类型：': '私教小团体' },
    ],
    [
      'one whose two numbers differ',
      fromContract({ buyNum: 8, memberGrouping: '{"totalNumber":24}' }),
      { 额度说明: '24节' },
    ],
    [
      'one whose group cannot be read',
      fromContract({ category: 24, memberGrouping: '{', goodsName: '小班' }),
      { 商品名称: '小班', 额度说明: '--' },
    ],
  ]
  // The shape is the message of a failed expectation, which tells the cases of this one test
  // apart.
  for (const [shape, record, read] of cases) expect(readPaper(record), shape).toMatchObject(read)
})

test('a template says what stands on the paper', () => {
  // Written by hand without a converter; `giveNum` and `owePrice` are missing and must print as 0次
  // and ￥0.
  const record = { goodsType: 1, ctype: 2, giveDay: 5, dealPrice: 100, payPrice: 40, couponPrice: null }
  // The value 2 switches `iGive` on but `iDiscount` off, since they are read by different rules.
  // `contractType` 2 swaps the amount paid for a deposit and a debt.
  const paper = readPaper(record, { contractType: 2, iGive: 2, iDiscount: 2, iSn: '0', iUname: 0 }, { sex: '' })
  expect(paper).toMatchObject({ 赠送额度: '5天(0次)', '已缴定金(元)': '￥40', '尚欠款项(元)': '￥0', '性别：': '-' })
  // The emergency contact is hidden without being named above, as its switch is not in the default
  // template. The array makes the whole label one key.
  for (const hidden of ['优惠金额(元)', '实付金额(元)', '合同编号：', '姓名：', '紧急联系人：'])
    expect(paper).not.toHaveProperty([hidden])

  // The rules part at 2, which is on only for 'true', and at null and undefined, which are on only
  // for 'unlessOff'.
  const rules: [rule: SwitchRule, on: unknown[], off: unknown[]][] = [
    ['true', [true, 1, 2, '2'], [false, 0, '0', '', null, undefined]],
    ['exactly1', [true, 1, '1'], [false, 0, 2, '0', '', null, undefined]],
    ['unlessOff', [true, 1, '1', null, undefined], [false, 0, 2, '0', '']],
  ]
  // Filtering for the values that break a rule makes a failure print exactly those values.
  for (const [rule, on, off] of rules) {
    expect(
      on.filter((value) => !isOn(value, rule)),
      `${rule}: on`,
    ).toEqual([])
    expect(
      off.filter((value) => isOn(value, rule)),
      `${rule}: off`,
    ).toEqual([])
  }
})

test('gift and company cards list what they hold', () => {
  const card = { contractSnapshotVersion: 1, contractTemplate: { iSysUserSign: 1, iPayWay: 1 }, payWayName: '现金' }
  // The two goods show the edges of a right: 0 days still print as 0天 while null days drop out,
  // and `unlimited` wins over `numberSales`.
  const gift = fromCard({
    ...card,
    category: '22',
    num: 3,
    memberName: '顾念慈',
    memberSex: '0',
    goodsList: [
      { goodsName: '次卡', goodsType: 1, numberSales: 10, effectiveDays: 0 },
      { goodsName: '私教', goodsType: 2, unlimited: 1, numberSales: 5, effectiveDays: null },
    ],
  })
  // The card's own name and sex replace these, so of this member only `mobile`, which the card
  // lacks, reaches the paper.
  const member = { fullName: '别人', sex: 1, mobile: '126' }
  expect(readPaper(gift, { iSn: 2 }, member)).toMatchObject({
    购买数量: '3 张',
    每张礼品卡包含以下权益: ['次卡 会籍卡 · 10次 · 0天', '私教 私教课 · 不限次数'],
    '姓名：': '顾念慈',
    '性别：': '女',
    '联系方式：': '126',
    '支付方式：': '现金',
  })
  // A gift card reads its switches by 'exactly1', so 2 hides the number that it would show on
  // other contracts.
  expect(readPaper(gift, { iSn: 2 })).not.toHaveProperty(['合同编号：'])

  // The card's template switches the sales signature and the 成交方式 row on, so their absence comes
  // from the grant alone.
  const grant = readPaper({ ...gift, orderScene: 'GIFT_GRANT' })
  expect(grant).toMatchObject({ 赠送数量: '3 张', '支付方式：': '免费领取', '赠送单 · 无需支付 · 免审批': [] })
  for (const hidden of ['销售签名：', '成交方式：']) expect(grant).not.toHaveProperty([hidden])

  // `quotaUnit` says 次, but a course on a company card is counted in 节.
  const lessons = { goodsName: '私教', goodsType: 10, goodsSubType: 1, numberSales: 12, quotaUnit: '次' }
  const company = fromCard({ ...card, category: 23, num: 20, enterpriseName: '某公司', goodsList: [lessons] })
  expect(readPaper(company)).toMatchObject({
    购买数量: '20节',
    购买企业: '某公司',
    各关联商品额度: ['私教 私教课 · 12节'],
  })
  // Without goods there is no first item to show that lessons are sold, so the unit falls back to
  // 份额度.
  expect(readPaper({ ...company, goodsList: null })).toMatchObject({ 购买数量: '20 份额度', '有效期：': '-- ~ --' })
  expect(readPaper(company)).not.toHaveProperty(['截止日期'])
})
