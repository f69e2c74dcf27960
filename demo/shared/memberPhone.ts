import type { Context } from 'hono'
import { networkInterfaces } from 'node:os'
import type { Club } from '../club'
import { reject, sign } from '../contracts/contracts'
import { depositView } from '../promotion/deposits'
import { promotedPages, promotedView } from '../promotion/promotions'
import { yuan } from '../sales/orders'
import { pay, secondsLeft } from '../sales/received'
import { transferView } from '../transfers/memberTransfer'
import { bindVoucher, redemptionOf, voucherStatus } from '../vouchers/vouchers'
import { refuse, wrongCall } from './answers'
import { memberOf } from './people'
import { writtenName } from './signatures'

/** A page of the mini program: its texts, and its actions by the words on their buttons. */
export interface MemberView {
  title: string
  lines: string[]
  actions: Record<string, () => unknown>
}

/** Makes the page behind a code, or refuses if the code is no longer valid. `scene` is the text in the code. */
type MemberPage = (club: Club, scene: string) => MemberView

const signContract: MemberPage = (club, scene) => {
  const contract = club.contracts.find(({ id }) => String(id) === scene) ?? refuse('合同不存在')
  const { sale, signatures, approvalStatus } = contract
  const { fullName } = memberOf(club, sale.memberId)
  const isOpen = !signatures.member && [1, 2].includes(approvalStatus)
  const actions: MemberView['actions'] = {
    签署: () => sign(club, contract, 'member', writtenName(fullName)),
    拒绝: () => reject(club, contract),
  }
  return {
    title: '合同签署',
    lines: [`${fullName}：${sale.goodsName}`, isOpen ? '待签署' : signatures.member ? '已签署' : '已失效'],
    actions: isOpen ? actions : {},
  }
}

const payAtTheDesk: MemberPage = (club, scene) => {
  const record = club.received.find(({ id }) => String(id) === scene) ?? refuse('订单不存在')
  // the payer is the member whom the remark names
  const payer = club.members.find(({ fullName }) => record.remark.includes(fullName))
  const isOpen = secondsLeft(record) > 0
  const actions: MemberView['actions'] = { 支付: () => pay(record, payer?.id) }
  return {
    title: '付款',
    lines: [`${record.goodsName}：${yuan(record.price)}元`, isOpen ? '待支付' : '已支付或已失效'],
    actions: isOpen ? actions : {},
  }
}

/** Ties a voucher to whoever scans its code: one of three members can be chosen. */
const bindVoucherToMe: MemberPage = (club, scene) => {
  const { id, checkType } = JSON.parse(scene) as Record<string, unknown>
  const voucher = redemptionOf(club, checkType, id)
  const isOpen = voucherStatus(club, voucher) === 2 && !voucher.memberId
  const members = club.members.filter(({ storeId }) => storeId === voucher.storeId).slice(1, 4)
  return {
    title: '绑定团购券',
    lines: [voucher.deal.goodsName, isOpen ? '待绑定' : '已绑定或已失效'],
    actions: isOpen
      ? Object.fromEntries(members.map(({ id, fullName }) => [`${fullName}：绑定`, () => bindVoucher(voucher, id)]))
      : {},
  }
}

/** The pages of the mini program, by the address in a code. */
export const memberPages: Record<string, MemberPage> = {
  'pages/global/quickPay': payAtTheDesk,
  'pages/Contract/index': (club, scene) => (scene.startsWith('t_') ? transferView : signContract)(club, scene),
  'pages/index/my/contractDetail': signContract,
  'pages/mine/deposit/payment': depositView,
  ...Object.fromEntries(promotedPages.map((page) => [page, promotedView])),
  'pages/global/meiTuanBindMember': bindVoucherToMe,
}

/** Pages that may refuse: then no code is made. */
export const refusingPages = ['pages/mine/deposit/payment', ...promotedPages]

export interface MemberCode {
  page: string
  scene: string
}

/** The address of this machine for a phone, which cannot use "localhost". */
function originFor({ req }: Context) {
  const url = new URL(req.url)
  if (['localhost', '127.0.0.1'].includes(url.hostname)) {
    const addresses = Object.values(networkInterfaces()).flatMap((all) => all ?? [])
    const seen = addresses.find(({ family, internal }) => family === 'IPv4' && !internal)
    if (seen) url.hostname = seen.address
  }
  return url.origin
}

/** The text of a code that opens a page of the mini program on a phone. */
export function memberAddress(c: Context, { memberCodes }: Club, { page, scene }: MemberCode) {
  if (!(page in memberPages)) wrongCall(`the members' mini program has no ${page}`)
  const isSame = (one: MemberCode) => one.page === page && one.scene === scene
  if (!memberCodes.some(isSame)) memberCodes.push({ page, scene })
  return `${originFor(c)}/demo/member/${memberCodes.findIndex(isSame) + 1}`
}

export const viewOf = (club: Club, { page, scene }: MemberCode) => memberPages[page](club, scene)

/** Does what a member can do after scanning a code, which is the latest one unless another is given. */
export function actAsMember(club: Club, action: string, code = club.memberCodes.at(-1)) {
  const act = code && viewOf(club, code).actions[action]
  if (!act) throw new Error(`the member's phone does not offer ${action}`)
  act()
}
