import { ref, watch } from 'vue'
import { type MiniProgramCode, weChatQrCode } from '@/api/memberCodes'
import { type ApiResponse, isRefused } from '@/api/request'
import { weChatCodeType } from '@/api/settings'
import type { Id } from '@/api/types'
import { latest } from '@/shared/composables/latest'
import { logMistake } from '@/shared/lib/logMistake'

export type CodeRequest = Omit<MiniProgramCode, 'env_version'>
export type MemberCode = ReturnType<typeof useMemberCode>

/** The page and content of each code that has been shown since the app was started. */
const shown = new Set<string>()
/** Whether the code by which the member signs this contract has been shown on this phone. */
export const wasCodeShown = (memberContractId: Id) =>
  ['pages/Contract/index', 'pages/index/my/contractDetail'].some((page) => shown.has(`${page}?${memberContractId}`))

/**
 * A code that opens a page of the members' mini program. It always fits `request`: when that changes, the old code
 * goes at once; when it returns undefined, there is no code.
 */
export function useMemberCode(
  request: () => CodeRequest | undefined,
  endpoint: (body: MiniProgramCode) => Promise<ApiResponse<string>> = weChatQrCode,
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
    async (query?: CodeRequest) => query && endpoint({ env_version: weChatCodeType, ...query }),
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
    /** The address for an image element; empty while there is no code. */
    get picture() {
      return picture.value
    },
    get status() {
      return status.value
    },
    /** The back end's reason for a failure, if it has given one. */
    get message() {
      return message.value
    },
    /** Asks again after a failure. */
    retry: load,
    /** Waits for a code that is loading. False if there is none, so that nothing can be saved. */
    async ready() {
      await underWay
      return status.value === 'there'
    },
    /** To be called when the picture cannot be drawn. */
    fail,
  }
}
