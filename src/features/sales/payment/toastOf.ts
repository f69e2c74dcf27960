import type { usePage } from '@/platform/pages'

/** For what a customer has paid: by the time that it is known, the page may be about the next one. */
export const toastOf = (page: Pick<ReturnType<typeof usePage>, 'isInFront' | 'toast'>, owner: string, text: string) =>
  page.toast(owner && page.isInFront() ? `${owner}：${text}` : text, { owner })
