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

/** Only the lists tell a form's state. */
export async function stateNow(form: { id: Id; isOwn: boolean }) {
  const found = (await formsIn(form.isOwn)).find(({ id }) => isSame(id, form.id))
  return found && Number(found.status || 0)
}

/** For a step of a form, which has been taken when the form is no longer as it was right before. */
export const byItsState = (form: Parameters<typeof stateNow>[0]) => ({
  mark: () => stateNow(form),
  async find(before?: number) {
    const now = await stateNow(form)
    return now === undefined || before === undefined || now === before ? undefined : {}
  },
})

/** For whoever has written something else since the try that turns out to have arrived. */
export async function tellItStands({ ask }: ReturnType<typeof pageInFront>) {
  await ask({ text: '上一次提交已成功，提交后不可修改', no: null, yes: '知道了' })
}
