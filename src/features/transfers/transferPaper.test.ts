/*
 * Checks the contract of a transfer as the text a person would read. Partial records go through
 * transferPaper, linesOf flattens the result into whole lines, and the tests compare those lines.
 * The terms are not among them, so the last test reads them directly.
 */
import { expect, test } from 'vitest'
import type { TransferDetail } from '@/api/memberTransfer'
import { transferPaper } from './transferPaper'

/** The lines of the paper, as a person reads them. */
function linesOf(record: Partial<TransferDetail>) {
  // The cast lets a test give only the fields it is about; transferPaper has to cope with the rest
  // being absent.
  const { number, title, about, parties, tables, closing, signatures } = transferPaper(record as TransferDetail)
  const tabled = tables.flatMap((table) => [table.title, ...table.rows.map(({ name, value }) => `${name} ${value}`)])
  const people = parties.flatMap((party) => [
    party.title,
    ...[...party.person, ...party.facts].map((fact) => fact.join('')),
  ])
  // Table rows were joined with a space, facts and signatures without one, so expected lines must
  // follow the same spacing. In a signature join() turns an undefined date or seal into nothing.
  return [
    ...(number ? [`No.${number}`] : []),
    ...[title, ...about.map((fact) => fact.join('')), ...people, ...tabled, ...closing.map((fact) => fact.join(''))],
    ...signatures.map(({ name, date, seal, isRefused }) => [name, date, seal, isRefused ? '已拒绝' : ''].join('')),
  ]
}

test('an empty record draws the whole paper, without a number and without a word that nobody wrote', () => {
  expect(linesOf({}).join('|')).toBe(
    '会员权益转让合同|合同类型：权益商品 · 转让合同|' +
      '转让方（原会员）信息|姓名：--|性别：-|联系方式：--|身份证号码：--|' +
      '受让方（新会员）信息|姓名：--|性别：-|联系方式：--|身份证号码：--|' +
      '原商品权益信息|原商品名称 --|商品类型 权益商品|可转剩余额度 --|原有效期 --|原实付金额(元) ￥0.00|' +
      '受让新权益及费用信息|受让商品名称 --|受让额度 --|受让有效期 --|转卡手续费(元) ￥0.00|' +
      '办理门店：--|手续费方式：--|经办人员：--|申请日期：|合同备注：--|经理签名：|会员签名（原）：|会员签名（新）：',
  )
})

/**
 * Made to be spread into a record. The switches in `more` land on the template itself, beside its
 * id and title.
 */
const template = (more: object) => ({ contractTemplate: { id: 1, title: '', contractType: 3, ...more } })

test.each<[what: string, record: Partial<TransferDetail>, shown: string[], missing?: string[]]>([
  ['a number that the template hides', { applySn: 'ZK1', ...template({ iSn: '0' }) }, [], ['No.ZK1', '合同编号：ZK1']],
  ['a number without a switch', { applySn: 'ZK1', ...template({}) }, ['No.ZK1', '合同编号：ZK1']],
  [
    'a party whose lines are all off',
    {
      sourceSnapshot: { trumpetName: '小宝' },
      ...template({ transferConfig: { sourceName: 0, sourceSex: false, sourceMobile: 2, sourceIdCard: '0' } }),
    },
    ['受让方（新会员）信息'],
    ['转让方（原会员）信息', '原关联亲子：小宝'],
  ],
  [
    'a card that opens at the first visit',
    { goodsType: 1, targetSnapshot: { openType: 3, giftDays: 0 } },
    ['生效方式 到店开卡', '受让有效期 首次到店激活起算'],
    ['赠送天数 0天'],
  ],
  [
    'a course',
    { targetSnapshot: { goodsType: 2, openType: 3, giftDays: 7, startDay: '2026-01-02 00:00:00' } },
    ['受让有效期 2026-01-02'],
    ['生效方式 到店开卡', '赠送天数 7天'],
  ],
  [
    'kinds that differ: the card’s lines follow the new right',
    { sourceSnapshot: { goodsType: 2 }, targetSnapshot: { goodsType: 1, giftDays: 7 } },
    ['合同类型：私教课 · 转让合同', '赠送天数 7天', '生效方式 立即开卡'],
  ],
  [
    'a right that is not open yet and was free',
    { sourceSnapshot: { status: 0, startDay: '2026-01-02', origPayPrice: 0, origDealPrice: 100 } },
    ['原有效期 待开卡/课', '原实付金额(元) ￥0.00'],
  ],
  [
    'seals and a refusal',
    { managerSignStatus: 2, ...template({ sealUrl: '印' }) },
    ['经理签名：已拒绝', '会员签名（原）：印', '会员签名（新）：印'],
  ],
  ['a seal beside a signature', { sourceSignUrl: '/s', ...template({ sealUrl: '印' }) }, ['会员签名（新）：']],
])('%s', (_, record, shown, missing = []) => {
  const lines = linesOf(record)
  // Further lines and another order are allowed here, but each expected line must match in full.
  // So '会员签名（新）：' also proves that no seal follows it, as that line would end in 印.
  expect(lines).toEqual(expect.arrayContaining(shown))
  // Comparing the unwanted lines with an empty list makes a failure print the ones that turned up.
  expect(lines.filter((line) => missing.includes(line))).toEqual([])
})

test('terms keep their lines, written as plain text or marked up, unless the template hides them', () => {
  const termsOf = (regulation: string, more = {}) =>
    transferPaper(template({ regulation, ...more }) as unknown as TransferDetail).terms
  // The first gets a <br> for its line break, the second has a <p> and stays as it is, and the
  // third is switched off.
  expect([termsOf('一\n二'), termsOf('<p>一</p>\n<p>二</p>'), termsOf('一', { iRegulation: 0 })]).toEqual([
    '一<br>二',
    '<p>一</p>\n<p>二</p>',
    '',
  ])
})
