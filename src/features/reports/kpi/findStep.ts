import { evaPerformancePage, selfPerformancePage } from '@/api/kpi'
import { done } from '@/api/request'
import type { Id } from '@/api/session'
import { ask } from '@/platform/overlays'
import { isSame } from '@/shared/lib/isSame'
import { rowsOf } from '@/shared/lib/rowsOf'

/** Whether a step of a form has been taken: the form is then no longer as it was before. Only the lists tell its state. */
export async function findStep(form: { id: Id; status: number; isOwn: boolean }) {
  const all = { page: 1, limit: 9999 }
  const rows = rowsOf(
    await done(
      form.isOwn ? selfPerformancePage({ ...all, isFinish: false }) : evaPerformancePage({ ...all, keyWord: '' }),
    ),
  )
  const row = rows.find(({ id }) => isSame(id, form.id))
  // one's own that is finished has left the list
  const hasMovedOn = row ? Number(row.status || 0) !== form.status : form.isOwn
  return hasMovedOn ? {} : undefined
}

/** For whoever has written something else since the try that turns out to have arrived. */
export async function tellItStands() {
  await ask({ text: '上一次提交已成功，提交后不可修改', no: null, yes: '知道了' })
  return { code: 0, info: undefined }
}
