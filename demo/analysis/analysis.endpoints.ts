/*
 * Answers three requests about sales performance: the turnover, its split by a chosen trait, and
 * its split by seller. In each, `askedOf` first checks the request and limits it to stores of the
 * login, and `paidIn` then supplies the shares to be added up. Amounts stay plain numbers until
 * the answer is built, so proportions and changes are worked out before `yuan` formats them.
 */
import type * as api from '@/api/analysis'
import type { Endpoints } from '../club'
import { kindNames } from '../goods/goods'
import { NOBODY, type Part } from '../reports/performance'
import { yuan } from '../sales/orders'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { memberOf, sourceName } from '../shared/people'
import { askedOf, paidIn, type Span, splitOf, sums, turnoverOf } from './analysis'

const amount = ({ amount }: Part) => amount

export const behindLogin: Endpoints = (side, club) => {
  side.post('/dataAnalysis/performanceAnalysis/overview', async (c) => {
    const asked = await askedOf(c, club, c.var.login, 'sysUserId')
    // Only the end of the asked span matters here, since `turnoverOf` derives the day, month and
    // year from it.
    return ok<typeof api.overview>(turnoverOf(club, asked))
  })

  // Each `typeWay` sets both the grouping and the name of the field that carries the group's name
  // in the answer.
  const ways: Record<number, [field: keyof api.SourcePerformance, nameOf: (part: Part) => string]> = {
    1: ['goodsTypeName', ({ line }) => kindNames[line.goodsType]],
    2: ['sourceName', ({ line }) => sourceName(memberOf(club, line.memberId))],
    3: ['dealTypeName', ({ line }) => line.dealTypeName],
  }
  side.post('/dataAnalysis/performanceAnalysis/sourcePerformance', async (c) => {
    const asked = await askedOf(c, club, c.var.login)
    const { typeWay } = await needs<typeof api.sourcePerformance>(c, 'typeWay')
    const [field, nameOf] = ways[typeWay] ?? wrongCall('no such typeWay')
    const rows = splitOf(asked, (span) => sums(paidIn(club, asked, span), nameOf, amount))
    return ok<typeof api.sourcePerformance>(
      rows.map(({ name, value, ...row }) => ({ [field]: name, payPrice: yuan(value), ...row })),
    )
  })

  side.post('/dataAnalysis/sysUserAnalysis/sysUserPerformanceNew', async (c) => {
    const asked = await askedOf(c, club, c.var.login)
    const { page, limit } = await needs<typeof api.sysUserPerformanceNew>(c, 'page', 'limit')
    // Shares without a seller go first, so proportions refer to the sellers' total and each
    // remaining id can be looked up among the staff.
    const sellers = (span: Span) => paidIn(club, asked, span).filter(({ sysUserId }) => sysUserId !== NOBODY)
    const rows = splitOf(asked, (span) => sums(sellers(span), ({ sysUserId }) => String(sysUserId), amount))
    const people = rows.map(({ name, value, ...row }) => {
      const person = club.staff.find(({ id }) => id === Number(name))!
      return { userName: person.fullName, deptName: person.dept, payPrice: yuan(value), ...row }
    })
    // `splitOf` has sorted by amount, so the first page holds the best sellers.
    return ok<typeof api.sysUserPerformanceNew>(null, { page: paged(people, page, limit) })
  })
}
