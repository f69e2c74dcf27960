/*
 * Plays the contract page through the whole app against a demo club: a test files an application,
 * opens the page as some member of staff, taps and reads the screen, and then checks what was sent
 * and what the club now holds. Much of it concerns timing, with answers that fail, come late or
 * get lost. The club's helpers return a function that ends the disturbance, and the place where a
 * test calls it decides what is being proved. Signing follows one pattern: fetch the last
 * signature, wait for its image, confirm.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { file, type Signer } from '@demo/contracts/contracts'
import { choose, club, gone, openApp, place, see, sees, tap, until } from '@tools/screen'

const [MANAGER, SALES, MEMBER] = [1001, 1002, 20002]
const route = '/pages/Contract/index'

/** An application for a year card, as the order form files it. */
function apply(signers: Signer[] = ['sales', 'member'], form: object = {}, memberId = MEMBER) {
  const signature = { time: '2026-01-02 10:00:00', url: '/demo/signatures/x' }
  // A hundred times the `dealPrice` of the form below: 298_000 here stands beside 2980 there.
  const price = 298_000
  // Only the signers passed in get a signature. The extra form fields are spread last, so a test
  // can replace any default of the stored form.
  return file(club, {
    sale: {
      storeId: 101,
      memberId,
      goodsType: 1,
      goodsName: '年卡',
      dealTypeName: '新购',
      price,
      deductions: [],
      payments: [],
      shares: [],
      buyMsg: '',
      gives: [],
    },
    salesId: SALES,
    managerId: MANAGER,
    signatures: Object.fromEntries(signers.map((signer) => [signer, signature])),
    json: JSON.stringify({
      goodsType: 1,
      memberId,
      contractTemplateId: 501,
      dealPrice: 2980,
      payPrice: '2980',
      salesId: SALES,
      openWay: 1,
      managerSignUrl: '',
      cardInfo: { name: '年卡', ctype: 2, days: 365, times: 100 },
      ...form,
    }),
  })
}

test('an approver reads the paper, signs it and so approves the sale', async () => {
  const { id } = apply()
  await openApp({ as: 'manager', at: `${route}?pageType=approval&memberContractId=${id}` })
  await see('365天(100次)')
  await see('会员服务合同')
  await see(club.members.find((member) => member.id === MEMBER)!.fullName)

  // Confirming without a signature must only bring up the reminder; the check for a single request
  // further down covers this tap too.
  await tap('确认签名')
  await see('请先签名')
  await tap('上次签名')
  await until(() => document.querySelectorAll('.mine img').length)
  // Two quick taps must lead to one request, which the empty rest of the list proves.
  await tap('确认签名', { times: 2 })
  await see('审批成功！')
  const [{ body }, ...more] = club.sentTo('managerSignContract') as { body: { memberBuyCardQo: string } }[]
  expect(more).toEqual([])
  // The contract travels as JSON text inside the body, so it has to be parsed before its fields
  // can be compared.
  const form = JSON.parse(body.memberBuyCardQo) as object
  const { lastSignUrl } = club.staff[0]
  expect(body).toMatchObject({ managerSignUrl: lastSignUrl, username: '周敏' })
  // `dealMoney` and `openType` are the form's `dealPrice` and `openWay` under the names that the
  // approval sends.
  expect(form).toMatchObject({ quota: '365天(100次)', managerSignUrl: lastSignUrl, dealMoney: 2980, openType: 1 })
  expect(club.contracts.at(-1)!.approvalStatus).toBe(1)
  await until(() => place().route !== route)
})

test('a rejection can be tried again, and is sent once', async () => {
  const { id } = apply()
  await openApp({ as: 'manager', at: `${route}?pageType=approval&memberContractId=${id}` })
  // The refusal is answered with an error first. The dialog has to stay open, since the next tap
  // on its button is the second try.
  await tap('拒绝')
  const answers = club.answer('managerRefuseContract', { code: 500, msg: '系统繁忙' })
  await tap('确定')
  await see('系统繁忙')
  answers()
  await tap('确定', { times: 2 })
  await see('操作成功！')
  // One request that failed and one that succeeded: the double tap added no third.
  expect(club.sentTo('managerRefuseContract')).toHaveLength(2)
  expect(club.contracts.at(-1)!.approvalStatus).toBe(0)
})

test('nobody refuses a sale that he has not read, and then only the button that he has tapped turns', async () => {
  const { id } = apply()
  const lost = club.fail('staffSelectContract')
  await openApp({ as: 'manager', at: `${route}?pageType=approval&memberContractId=${id}` })
  await see('加载失败，点击重试')
  expect(sees('拒绝')).toBe(false)
  lost()
  // Set before the retry, so that the page can be looked at while it is loading: the button must
  // be missing then as well as after the failure.
  const late = club.delay('staffSelectContract')
  await tap('加载失败，点击重试')
  await gone('加载失败，点击重试')
  expect(sees('拒绝')).toBe(false)
  late()

  // The answer is held back so that the busy state lasts long enough to be read; only the dialog's
  // own button may show it.
  const answerNow = club.delay('managerRefuseContract')
  await choose('拒绝', '确定')
  await until(() => club.sentTo('managerRefuseContract').length)
  const turning = [...document.querySelectorAll('[aria-busy=true]')].map((button) => button.textContent.trim())
  expect(turning).toEqual(['确定'])
  answerNow()
  await see('操作成功！')
})

/** Acts while the answer of `path` gets lost: the words are shown, the page closes, and nothing is sent twice. */
async function losesAnswer(path: string, act: () => Promise<void>, words: string) {
  // With 'after' the request still takes effect and only its answer is lost, which is why the
  // statuses can be checked at the end.
  const answered = club.fail(path, 'after')
  await act()
  await see(words)
  await see('常用功能')
  // Answers come through again from here on, and the count shows that the page sent no second
  // request by itself.
  answered()
  expect(club.sentTo(path)).toHaveLength(1)
}

test('a decision or a signature whose answer was lost ends like an answered one', async () => {
  // The third contract lacks the salesperson's signature, because that is the one given in this
  // test.
  const [approved, rejected, signed] = [apply(), apply(), apply(['member'])]
  const openPaper = async (as: string, pageType: string, { id }: { id: number }) => {
    await openApp({ as, at: `${route}?pageType=${pageType}&memberContractId=${id}` })
    // Waits until the paper is drawn, so that the following taps meet a page that is ready.
    await see('365天(100次)')
  }
  const sign = async () => {
    await tap('上次签名')
    // The image has to be there before confirming; otherwise the tap could come before there is a
    // signature to send.
    await until(() => document.querySelectorAll('.mine img').length)
    await tap('确认签名')
  }
  await openPaper('manager', 'approval', approved)
  await losesAnswer('managerSignContract', sign, '审批成功！')
  await openPaper('manager', 'approval', rejected)
  await tap('拒绝')
  await losesAnswer('managerRefuseContract', () => tap('确定'), '操作成功！')
  await openPaper('sales', 'saleSign', signed)
  await losesAnswer('salesSignContract', sign, '签名成功！')
  // `apply` returns the club's own records, so they show the decisions although the page never
  // received an answer.
  expect([approved.approvalStatus, rejected.approvalStatus, !!signed.signatures.sales]).toEqual([1, 0, true])
})

test.each([
  ['approved', 'managerSignContract', 'managerRefuseContract', '该合同此前已审批通过，本次拒绝未生效。'],
  ['refused', 'managerRefuseContract', 'managerSignContract', '该合同此前已被拒绝，本次审批未生效。'],
])('whoever has %s without an answer, and decides otherwise, reads what stands', async (_, first, other, words) => {
  const { id } = apply()
  const acts: Record<string, () => Promise<unknown>> = {
    managerSignContract: () => tap('确认签名'),
    managerRefuseContract: () => choose('拒绝', '确定'),
  }
  await openApp({ as: 'manager', at: `${route}?pageType=approval&memberContractId=${id}` })
  await tap('上次签名')
  await until(() => document.querySelectorAll('.mine img').length)
  // The list gets lost together with the decision, so the page can't look up how the contract
  // stands and has to report a network error.
  const answered = club.lose(first, 'sysUserApprovalContracts')
  await acts[first]()
  await see('网络异常，请重试')
  // From here on the list can be read again, and the opposite decision finds the earlier one in
  // force.
  answered()
  await acts[other]()
  await see(words)
  expect(sees('保存中...')).toBe(false)
  await tap('知道了')
  await until(() => place().route !== route)
  // The opposite decision must never be sent: the page explains what stands instead of trying to
  // overturn it.
  expect(club.sentTo(other)).toHaveLength(0)
})

test.each([
  ['审批成功！', { code: 0 }],
  ['该合同已作废', { code: 500, msg: '该合同已作废' }],
])(
  'what came of one contract is read over the next one as its own, and leaves that in peace: %s',
  async (words, answer) => {
    // The second contract belongs to another member, so the name in the message tells whose result
    // it is.
    const [first, second] = [apply(), apply(undefined, undefined, 20003)]
    const nameOf = ({ sale }: typeof first) => club.members.find(({ id }) => id === sale.memberId)!.fullName
    await openApp({ as: 'manager', at: '/pages/openOrder/ApprovalCenter/ApprovalCenter' })
    const { open } = await import('@/platform/pages')
    const openPaper = async (contract: typeof first) => {
      await open(route, { pageType: 'approval', memberContractId: contract.id })
      await see(nameOf(contract))
      await tap('上次签名')
      await until(() => document.querySelectorAll('.mine img').length)
    }
    await openPaper(first)
    club.answer('managerSignContract', answer)
    // The order matters: the first decision is sent, its page is left, the second paper is opened,
    // and only then does the answer arrive.
    const answerNow = club.delay('managerSignContract')
    await tap('确认签名')
    await tap('返回')
    await openPaper(second)
    answerNow()
    await see(`${nameOf(first)}的合同：${words}`)
    // The message about the first contract must not block the second page or close it; three
    // seconds leave time for a delayed closing to show itself.
    await tap('拒绝')
    await see('确认拒绝该开单申请吗？')
    await vi.advanceTimersByTimeAsync(3000)
    expect(place().query).toMatchObject({ memberContractId: String(second.id) })
  },
)

test('a paper comes whole, and cannot be signed before it has', async () => {
  const { id } = apply(['member'])
  const lost = club.fail('staffSelectContract')
  // The paper needs two requests. One fails and the other is slow, so each gap can be checked by
  // itself.
  const late = club.delay('selectContract')
  await openApp({ as: 'sales', at: `${route}?pageType=saleSign&memberContractId=${id}` })
  await see('加载失败，点击重试')
  expect(sees('确认签名')).toBe(false)

  lost()
  await tap('加载失败，点击重试')
  // Makes sure that the second request is under way, so the next check sees a half-loaded paper
  // and not one that hasn't started.
  await until(() => club.sentTo('/selectContract').length)
  await gone('加载失败，点击重试')
  expect([sees('365天(100次)'), sees('上次签名')]).toEqual([false, false])
  late()
  await see('365天(100次)')
  await tap('上次签名')
  await until(() => document.querySelectorAll('.mine img').length)
  await tap('确认签名')
  await see('签名成功！')
  expect(club.contracts.at(-1)!.signatures.sales!.url).toBe(club.staff[1].lastSignUrl)
})

test('an order form is signed anew with what it holds, and a supplement afresh', async () => {
  await openApp({ as: 'luojie', at: '/pages/index/index' })
  const { askSignature } = await import('@/shared/contracts/signatures')
  // The name contains % and &, which would be damaged if it passed through an address without
  // being encoded.
  const form = { goodsType: 2, goodsName: '减脂50%&塑形+', courseType: 1, buyNum: 10, days: 60, salesSignUrl: 'old' }

  const answers: (string | undefined)[] = []
  // Not awaited, because the promise settles only when the signing page is left. A supplement
  // ignores the signature already held, and going back answers undefined.
  void askSignature({ ...form, isSupplement: true }, { signUrl: 'held' }).then((url) => answers.push(url))
  await see('10节(60天)')
  await tap('确认签名')
  await see('请先签名')
  await tap('上次签名')
  await see('暂无签名数据')
  await tap('返回')
  await until(() => answers.length)

  // The same held signature is enough for an ordinary form: it can be confirmed at once and comes
  // back as the answer.
  void askSignature(form, { signUrl: 'held' }).then((url) => answers.push(url))
  await see('减脂50%&塑形+')
  await tap('确认签名')
  await until(() => answers.length === 2)
  expect(answers).toEqual([undefined, 'held'])
  // The signature goes back to the order form; no contract exists yet that could be signed on the
  // server.
  expect(club.sentTo('salesSignContract')).toHaveLength(0)
})

test('a phone without room shows the order on its paper all the same', async () => {
  await openApp({ as: 'sales', at: '/pages/index/index' })
  const { askSignature } = await import('@/shared/contracts/signatures')
  const setItem = () => {
    throw new DOMException('full', 'QuotaExceededError')
  }
  // Storage fails only after the app has opened, so the test concerns the form alone. The spy is
  // undone even if the test fails.
  vi.spyOn(localStorage, 'setItem').mockImplementation(setItem)
  onTestFinished(() => void vi.restoreAllMocks())
  void askSignature({ goodsType: 2, goodsName: '减脂50%&塑形+', courseType: 1, buyNum: 10, days: 60 })
  await see('减脂50%&塑形+')
  await see('10节(60天)')
})

test('transfers have a page of their own, and a present needs no signature of the staff', async () => {
  // The contract type in the address is enough to move on, so the contract is never requested.
  await openApp({ as: 'manager', at: `${route}?contractType=3&memberContractId=5` })
  await until(() => place().route === '/pages/memberTransfer/detail')
  expect(place().query).toEqual({ memberContractId: '5' })
  expect(club.sentTo('staffSelectContract')).toHaveLength(0)

  // Here the address says nothing of a transfer; it shows only in the stored form, after loading.
  const { id } = apply([], { transferApplyId: 9 })
  await openApp({ at: `${route}?pageType=preview&memberContractId=${id}` })
  await until(() => place().route === '/pages/memberTransfer/detail')
  expect(place().query).toEqual({ id: '9', memberContractId: `${id}` })

  club.answer('staffSelectContract', {
    code: 0,
    info: { contractSnapshotVersion: 1, category: 22, orderScene: 'GIFT_GRANT', goodsName: '礼品卡', num: 1 },
  })
  await openApp({ at: `${route}?pageType=approval&memberContractId=${id}` })
  await see('免费领取')
  // A granted gift drops the approver's signature, yet it can still be refused.
  await gone('确认签名')
  expect(sees('拒绝')).toBe(true)
})
