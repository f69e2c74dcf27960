import { type AssessmentForm, evaPerformancePage, selfPerformancePage } from '@/api/kpi'
import { done } from '@/api/request'
import type { Id } from '@/api/types'
import type { pageInFront } from '@/platform/pages'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'

const all = { page: 1, limit: 9999 }
async function formsIn(isOwn: boolean): Promise<AssessmentForm[]> {
  if (!isOwn) return rowsOf(await done(evaPerformancePage({ ...all, keyWord: '' })))
  const lists = [false, true].map((isFinish) => done(selfPerformancePage({ ...all, isFinish })))
  return (await Promise.all(lists)).flatMap(rowsOf)
}

/** The state of a form, which only the lists of forms know. */
export async function stateNow(form: { id: Id; isOwn: boolean }) {
  const found = (await formsIn(form.isOwn)).find(({ id }) => isSame(id, form.id))
  return found && Number(found.status || 0)
}

const REFUSED = 5

/**
 * For `once`: a step of a form has been taken if the form's state is no longer the one right before. A refusal comes after
 * the evaluator's scores and asks for new ones, so for those it is no sign.
 */
export const byItsState = (form: Parameters<typeof stateNow>[0]) => ({
  mark: () => stateNow(form),
  async find(before?: number) {
    const now = await stateNow(form)
    const isOpenAgain = !form.isOwn && now === REFUSED
    return now === undefined || before === undefined || now === before || isOpenAgain ? undefined : {}
  },
})

/** Says that an earlier try has arrived, and that what was written since does not count. */
export async function tellItStands({ ask }: ReturnType<typeof pageInFront>) {
  await ask({ text: '上一次提交已成功，提交后不可修改', no: null, yes: '知道了' })
}
