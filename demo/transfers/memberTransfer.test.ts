/*
 * Runs transfers through the staff endpoints, signed in as a manager, and then looks into the
 * club's own data to see what has changed. `ask` sends one request, and `application` builds a
 * body in which a test overrides just the fields it wants to vary. The two members sign through
 * direct calls of `signTransfer`, while the manager signs through the endpoint. A club is set up
 * before each test and left after it, and the helpers read it from the shared `club` variable.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { TransferApplication, TransferDetail, TransferPreview, TransferRow } from '@/api/memberTransfer'
import { kinds } from '../goods/goods'
import { heldBy, holdingStatus } from '../members/holdings'
import { receive } from '../sales/received'
import { type ReachableClub, useClub } from '../../tools/transport'
import { signTransfer } from './memberTransfer'

let club: ReachableClub
let headers: HeadersInit

beforeEach(() => {
  club = useClub()
  headers = { authorization: club.signIn('manager').token, Loginname: '' }
})
afterEach(() => club.leave())

async function ask<Info>(name: string, body?: object) {
  // The body decides the method: without one the request is a GET, so reading calls such as
  // `detail/…` simply leave it out.
  const response = await fetch(`/saas-staff-api/staff/memberTransfer/${name}`, {
    method: body ? 'POST' : 'GET',
    headers,
    body: body && JSON.stringify(body),
  })
  return (await response.json()) as { code: number; msg: string; info: Info }
}

// a member with a card, and one who has nothing
const [from, to] = [20007, 20002]

/**
 * The card is looked up at each call, because `club` is only set once `beforeEach` has run.
 */
const application = (more: Partial<TransferApplication> = {}): TransferApplication => ({
  requestNo: 'STF_1',
  transferMode: 1,
  goodsType: kinds.card,
  sourceGoodsId: heldBy(club, from, 1).at(-1)!.id,
  sourceMemberId: from,
  targetMemberId: to,
  openType: 1,
  feeSource: 0,
  feeAmount: 0,
  templateId: 503,
  managerId: 1001,
  ...more,
})

test('the third signature takes the card from the one member and gives its days to the other', async () => {
  const card = heldBy(club, from, kinds.card).at(-1)!
  const { info: preview } = await ask<TransferPreview>('preview', application())
  expect(preview).toMatchObject({ canSubmit: true, expectedEndDay: card.endTime })

  const { info } = await ask<{ applyId: number }>('submit', application())
  // after a lost answer the same application is sent again, and not filed twice
  expect((await ask('submit', application())).info).toEqual(info)
  // A new request number gets past the check for repeats, so this one fails because the card is
  // already in a transfer with status 10.
  expect((await ask('submit', application({ requestNo: 'STF_2' }))).msg).toBe('该权益正在转让签署中')

  const transfer = club.transfers.at(-1)!
  signTransfer(club, transfer, 'target', '/t.svg')
  const mark = { applyId: info.applyId, memberContractId: transfer.memberContractId }
  expect((await ask('sign', { ...mark, signUrl: '/m.svg' })).info).toMatchObject({ status: 10, signedCount: 2 })
  // Two of three signatures move nothing yet.
  expect(heldBy(club, to, kinds.card)).toEqual([])
  signTransfer(club, transfer, 'source', '/s.svg')
  expect(holdingStatus(card)).toBe(5)
  expect(heldBy(club, to, kinds.card)).toMatchObject([{ name: card.name, endTime: card.endTime }])
})

test('a rejection and the deadline free the card and the money that was to pay for it', async () => {
  const money = receive(club, {
    storeId: 101,
    sysUserId: 1002,
    memberId: to,
    goodsName: '转卡手续费',
    price: 20_000,
    remark: '',
    payWay: 1,
    payWayName: '微信支付',
  })
  // `feeAmount` counts whole units and the received price hundredths, so 200 here matches the
  // 20_000 above.
  const paid = { feeSource: 1, feeAmount: 200, sysUserInvoicingLogId: money.id }
  const { info } = await ask<{ applyId: number }>('submit', application(paid))
  expect(money.memberContractId).toBe(club.transfers.at(-1)!.memberContractId)
  await ask('reject', { applyId: info.applyId, memberContractId: 1, reason: '不同意' })
  expect(money.memberContractId).toBeUndefined()

  // The number has to be new: with `STF_1`, `submit` would return the rejected transfer again.
  const again = await ask<{ applyId: number }>('submit', application({ ...paid, requestNo: 'STF_2' }))
  // These milliseconds are 24 hours, which is the whole life of an application. The deadline
  // counts as passed once it is reached, so no extra second is needed.
  club.clockLead = 86_400_000
  expect((await ask<TransferDetail>(`detail/${again.info.applyId}`)).info).toMatchObject({ status: 50, signedCount: 0 })
  expect(money.memberContractId).toBeUndefined()
})

test('the past holds transfers of every kind and in every state', async () => {
  const { info } = await ask<{ list: TransferRow[]; totalCount: number }>('recordPage', { page: 1, limit: -1 })
  expect(info.totalCount).toBeGreaterThan(15)
  const pairs = info.list.map(({ status, goodsType }) => `${status} ${goodsType}`)
  for (const status of [10, 30, 40, 50])
    expect(pairs.filter((pair) => pair.startsWith(`${status} `)).length).toBeGreaterThan(2)
  // Rows without a rejection have no role, hence the `undefined` next to the three parties.
  expect(new Set(info.list.map(({ rejectRole }) => rejectRole))).toEqual(new Set([undefined, 1, 2, 3]))
  expect(new Set(info.list.map(({ goodsType }) => goodsType))).toEqual(new Set([1, 2, 24]))
})
