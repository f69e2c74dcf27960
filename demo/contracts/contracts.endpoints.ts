/*
 * Answers requests about single contracts: their templates, their papers, the signatures of staff,
 * a manager's refusal and the picture of a receipt. The handlers find the contract and check who
 * asks and how it stands, then leave the change itself to sign and reject. Since signing can sell
 * the goods, all checks come before it. Outside the staff side, one more endpoint draws a name as
 * a picture of a signature.
 */
import type * as api from '@/api/contracts'
import { html } from 'hono/html'
import type { Login } from '../account/login'
import type { Club, Endpoints, OutsideEndpoints } from '../club'
import { formFields } from '../sales/applications'
import { needs, needsQuery, ok, refuse, wrongCall } from '../shared/answers'
import { type Contract, reject, sign } from './contracts'
import { applicationText, concludedContract } from './papers'
import { templates } from './templates'

/**
 * Ids arrive as text from a query and may be numbers in a body, hence Number. An unknown id ends
 * the request here, so callers always get a contract.
 */
const contractOf = ({ contracts }: Club, id: unknown) =>
  contracts.find((contract) => contract.id === Number(id)) ?? refuse('合同不存在')

/**
 * Signing as manager sets the status to approved whatever it was before. This check keeps a
 * rejected or ended application from being approved that way.
 */
function checkWaiting({ approvalStatus }: Contract) {
  if (approvalStatus !== 2) refuse('该申请已处理')
}

/**
 * A present has no managerId, which equals no person's id, so nobody can approve or reject one
 * here.
 */
function checkApprover({ managerId }: Contract, { person }: Login) {
  if (managerId !== person.id) refuse('您不是该合同的审批人')
}

export const behindLogin: Endpoints = (side, club) => {
  side.get('/staff/order/selectContract', (c) => {
    // A template asked for by its id is found in whatever store it belongs to. Store and type only
    // count without an id.
    const { contractTemplateId, storeId, contractType } = needsQuery<typeof api.selectContract>(c)
    const store = Number(storeId ?? c.var.login.storeId)
    return ok<typeof api.selectContract>(
      contractTemplateId
        ? templates.filter(({ id }) => id === Number(contractTemplateId))
        : templates.filter(
            (one) => one.storeId === store && (!contractType || one.contractType === Number(contractType)),
          ),
    )
  })

  // Adds an endpoint that shows one contract. The transfers are searched first, as their contracts
  // are not among the club's contracts: for those, only the application's id and type 3 go back,
  // and the app has to ask further with them.
  const told = (name: string, tell: (club: Club, contract: Contract) => string | Record<string, unknown>) =>
    side.get(`/staff/order/${name}`, (c) => {
      const { memberContractId } = needsQuery<typeof api.staffSelectContract>(c, 'memberContractId')
      const transfer = club.transfers.find((one) => one.memberContractId === Number(memberContractId))
      return ok<typeof api.staffSelectContract>(
        transfer ? { transferApplyId: transfer.id, contractType: 3 } : tell(club, contractOf(club, memberContractId)),
      )
    })
  // This one answers with JSON text, the next one with an object.
  told('staffSelectContract', applicationText)
  told('selectMemberContract', concludedContract)

  side.post('/staff/order/isMemberSign', async (c) => {
    const { memberContractId } = await needs<typeof api.isMemberSign>(c, 'memberContractId')
    return ok<typeof api.isMemberSign>(Boolean(contractOf(club, memberContractId).signatures.member))
  })

  side.get('/staff/StaffController/sysUserInfo', (c) => {
    const { sysUserId } = needsQuery<typeof api.sysUserSignImg>(c, 'requestId', 'sysUserId')
    const { person } = c.var.login
    // A signature kept from before can be used again, so it is only given to the person it belongs
    // to.
    if (Number(sysUserId) !== person.id) refuse('只能使用本人的签名')
    return ok<typeof api.sysUserSignImg>({ lastSignUrl: person.lastSignUrl })
  })

  side.post('/staff/order/salesSignContract', async (c) => {
    const { memberContractId, salesSignUrl } = await needs<typeof api.salesSignContract>(
      c,
      'memberContractId',
      'salesSignUrl',
    )
    if (!salesSignUrl) refuse('请先签名')
    sign(club, contractOf(club, memberContractId), 'sales', salesSignUrl)
    // Kept for next time: sysUserInfo offers this picture again.
    c.var.login.person.lastSignUrl = salesSignUrl
    return ok()
  })

  side.post('/staff/order/managerSignContract', async (c) => {
    const sent = await needs<typeof api.managerSignContract>(c, 'memberContractId', 'managerSignUrl', 'username')
    const contract = contractOf(club, sent.memberContractId)
    checkApprover(contract, c.var.login)
    checkWaiting(contract)
    if (!sent.managerSignUrl) refuse('请先签名')
    // Only some kinds of goods have a form field. For those, the form must come along with the
    // manager's signature in it, and it replaces the text that was filed.
    const field = formFields[contract.sale.goodsType]
    if (field) {
      const form = sent[field] ?? wrongCall(`missing: ${field}`)
      if (!(JSON.parse(form) as { managerSignUrl?: string }).managerSignUrl) wrongCall(`${field} is not signed`)
      contract.json = form
    }
    // Comes last, because it may sell the goods if the others have signed already.
    sign(club, contract, 'manager', sent.managerSignUrl)
    c.var.login.person.lastSignUrl = sent.managerSignUrl
    return ok()
  })

  side.post('/staff/order/managerRefuseContract', async (c) => {
    const { memberContractId } = await needs<typeof api.managerRefuseContract>(c, 'memberContractId')
    const contract = contractOf(club, memberContractId)
    checkApprover(contract, c.var.login)
    checkWaiting(contract)
    // This also lets go of the payments that were bound to the application, and it may then be
    // filed again.
    reject(club, contract)
    return ok()
  })

  side.post('/staff/order/payVoucher', async (c) => {
    const { memberContractId, payVoucherUrl } = await needs<typeof api.payVoucher>(
      c,
      'memberContractId',
      'payVoucherUrl',
    )
    const contract = club.contracts.find(({ id }) => id === Number(memberContractId)) ?? refuse('合同不存在')
    contract.payVoucherUrl = payVoucherUrl
    return ok()
  })
}

export const outside: OutsideEndpoints = (app) => {
  app.get('/demo/signatures/:name', async (c) => {
    const name = c.req.param('name')
    // The html helper escapes the name, so a < in it stays text. The width grows by 60 for each
    // character: three of them give 3 * 60 + 40 = 220.
    const picture = await html`<svg xmlns="http://www.w3.org/2000/svg" width="${name.length * 60 + 40}" height="90">
      <text
        x="20"
        y="66"
        font-size="58"
        font-family="Liu Jian Mao Cao, STXingkai, KaiTi, STKaiti, Noto Serif CJK SC, serif"
        letter-spacing="-4"
        fill="#15191c"
        transform="skewX(-10) translate(12)"
      >
        ${name}
      </text>
    </svg>`
    return new Response(String(picture), { headers: { 'content-type': 'image/svg+xml' } })
  })
}
