/*
 * Serves the monthly evaluation forms to the people evaluated and to their evaluators. Lists go
 * through rowOf, which adds up the scores of both sides, and single forms are looked up by
 * kpiForm, which refuses an unknown id. The handlers that change a form check that the login is
 * the right party to it, and leave the check of its status to score and conclude, which change the
 * form in place. A form thus goes from 0 to 1 to 3, then to 4 or 5.
 */
import type * as api from '@/api/kpi'
import type { Endpoints } from '../club'
import { needs, ok, paged, refuse, wrongCall } from '../shared/answers'
import { staffName } from '../shared/people'
import { conclude, kpiForm, type KpiForm, score, scoreOf } from './kpi'

/**
 * A rejected form (5) counts as unfinished, because the evaluator can score it again.
 */
const isFinished = ({ status }: KpiForm) => status === 4

export const behindLogin: Endpoints = (side, club) => {
  const rowOf = (form: KpiForm): api.AssessmentForm & { fullName: string } => ({
    id: form.id,
    status: form.status,
    month: form.month,
    fullName: staffName(club, form.sysUserId),
    personScore: scoreOf(form, 'user'),
    companyScore: scoreOf(form, 'company'),
  })

  side.get('/performanceForm/isEva', ({ var: { login } }) =>
    ok<typeof api.performanceFormIsEva>(club.kpiForms.some(({ evaluatorId }) => evaluatorId === login.person.id)),
  )

  side.post('/performanceForm/selfPerformancePage', async (c) => {
    const { page, limit, isFinish } = await needs<typeof api.selfPerformancePage>(c, 'page', 'limit', 'isFinish')
    // The filter below compares with ===, so the text "true" would match no form and look like an
    // empty list.
    if (typeof isFinish !== 'boolean') wrongCall('isFinish is neither true nor false')
    const own = club.kpiForms.filter(
      (form) => form.sysUserId === c.var.login.person.id && isFinished(form) === isFinish,
    )
    return ok<typeof api.selfPerformancePage>(paged(own.map(rowOf), page, limit))
  })

  side.post('/performanceForm/evaPerformancePage', async (c) => {
    const { page, limit, keyWord } = await needs<typeof api.evaPerformancePage>(c, 'page', 'limit', 'keyWord')
    // The space keeps a keyword from matching across the end of a name and the start of a number.
    // An empty keyword finds everybody.
    const found = club.staff.filter(({ fullName, mobile }) => `${fullName} ${mobile}`.includes(keyWord))
    // filter makes a new array, so sorting it leaves the club's own order alone. Months like
    // "2026-03" sort correctly as text.
    const forms = club.kpiForms
      .filter(({ evaluatorId, sysUserId }) => {
        return evaluatorId === c.var.login.person.id && found.some(({ id }) => id === sysUserId)
      })
      .sort((one, other) => other.month.localeCompare(one.month))
    return ok<typeof api.evaPerformancePage>(paged(forms.map(rowOf), page, limit))
  })

  side.get('/performanceForm/performanceDetail/:id', (c) => {
    const form = kpiForm(club, c.req.param('id'))
    if (![form.sysUserId, form.evaluatorId].includes(c.var.login.person.id)) refuse('暂无权限查看')
    // The heading row is sent as well, although score skips it and expects no item for it.
    return ok<typeof api.performanceDetail>({
      detailList: form.rows.map(({ id, cells: tempData, ...written }) => ({
        id,
        json: JSON.stringify({ tempData, ...written }),
      })),
    })
  })

  // Both routes work alike; they differ in the side that is scored and in the field that must hold
  // the login's id.
  for (const [path, side_, owner] of [
    ['selfScoring', 'user', 'sysUserId'],
    ['evaScoring', 'company', 'evaluatorId'],
  ] as const)
    side.post(`/performanceForm/${path}`, async (c) => {
      const { detailId, scoreItemList } = await needs<typeof api.performanceFormSelfScoring>(
        c,
        'detailId',
        'scoreItemList',
      )
      const form = kpiForm(club, detailId)
      if (form[owner] !== c.var.login.person.id) refuse('暂无权限评分')
      score(form, side_, scoreItemList)
      return ok()
    })

  side.post('/performanceForm/selfEnter', async (c) => {
    const { detailId, operateType, signUrl, msg } = await needs<typeof api.performanceFormSelfEnter>(
      c,
      'detailId',
      'operateType',
      'signUrl',
      'msg',
    )
    const form = kpiForm(club, detailId)
    if (form.sysUserId !== c.var.login.person.id) refuse('暂无权限签名')
    if (operateType !== 2 && operateType !== 3) wrongCall('operateType is neither 2 nor 3')
    if (!signUrl || !msg) refuse('请填写原因并签名')
    // 3 confirms and leads to status 4, while 2 rejects and leads to 5. conclude refuses unless
    // the form is at 3.
    conclude(form, operateType === 3, `${signUrl}`, `${msg}`)
    return ok()
  })
}
