import { ref, watch } from 'vue'
import { type MiniProgramCode, weChatQrCode } from '@/api/memberCodes'
import { type ApiResponse, isRefused } from '@/api/request'
import { weChatCodeType } from '@/api/settings'
import type { Id } from '@/api/types'
import { latest } from '@/shared/composables/latest'
import { logMistake } from '@/shared/lib/logMistake'

export type CodeRequest = Omit<MiniProgramCode, 'env_version'>
export type MemberCode = ReturnType<typeof useMemberCode>

/** What the codes of this session were about. */
const shown = new Set<string>()
/** Whether somebody has had the code before his eyes by which the member signs this contract. */
export const wasCodeShown = (memberContractId: Id) =>
  ['pages/Contract/index', 'pages/index/my/contractDetail'].some((page) => shown.has(`${page}?${memberContractId}`))

/**
 * A code that opens a page of the members' mini program. It always belongs to what `request` says: it goes as soon as
 * that changes, and while there is nothing to ask for there is none.
 */
export function useMemberCode(
  request: () => CodeRequest | undefined,
  ask: (body: MiniProgramCode) => Promise<ApiResponse<string>> = weChatQrCode,
) {
  const picture = ref('')
  const status = ref<'none' | 'loading' | 'there' | 'failed'>('none')
  const message = ref('')
  let underWay = Promise.resolve()

  function fail(words = '') {
    picture.value = ''
    message.value = words
    status.value = 'failed'
  }

  const show = latest(
    async (query?: CodeRequest) => query && ask({ env_version: weChatCodeType, ...query }),
    (answer, query) => {
      if (!query) return
      if (!answer?.info || isRefused(answer)) return fail(answer?.msg)
      shown.add(`${query.page}?${query.scene}`)
      picture.value = `data:image/png;base64,${answer.info}`
      status.value = 'there'
    },
  )

  function load() {
    const query = request()
    picture.value = message.value = ''
    status.value = query ? 'loading' : 'none'
    underWay = show(query).catch((error: unknown) => {
      fail()
      logMistake(error)
    })
    return underWay
  }
  watch(() => JSON.stringify(request()), load, { immediate: true })

  return {
    /** For an image element; empty while there is none. */
    get picture() {
      return picture.value
    },
    get status() {
      return status.value
    },
    /** Why it did not come, where the back end has said so. */
    get message() {
      return message.value
    },
    /** For the person's tap after a failure. */
    retry: load,
    /** Waits for a code on its way; false when none has come, and then there is nothing to save. */
    async ready() {
      await underWay
      return status.value === 'there'
    },
    /** For a picture that cannot be drawn. */
    fail,
  }
}
