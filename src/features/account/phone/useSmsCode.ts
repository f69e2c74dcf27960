import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { computed, ref, watch, type Ref } from 'vue'
import { getCode, getCodeAc } from '@/api/login'
import { ALREADY_SHOWN, done, type Voice } from '@/api/request'
import { signingSalt } from '@/api/settings'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'
import { type Check, tellProblem } from '@/shared/composables/firstProblem'
import { useBusy } from '@/shared/composables/useBusy'
import { isSame } from '@/shared/lib/isSame'
import { isMobileNumber } from '@/shared/lib/typedNumbers'

export const FOR_LOGIN = 1
export const FOR_CHANGE = 3

/** What the count-down shows while none runs, and a code may be asked for. */
const IDLE = 60

function signed(mobile: string) {
  const rand = Math.random().toString(36).slice(2, 6).padEnd(4, '0')
  return { mobile, rand, signature: bytesToHex(sha256(utf8ToBytes(signingSalt + mobile + rand))) }
}

/** One SMS code for the number in `phone`: asked for, counted down and typed in. */
export function useSmsCode(phone: Ref<string>, purpose: typeof FOR_LOGIN | typeof FOR_CHANGE) {
  const page = usePage()
  const code = ref('')
  const isCode = ref(false)
  const timeCount = ref(IDLE)
  const idleAt = ref(0)
  const { run } = useBusy({ writes: false })

  // Counts by the clock, since a phone may stop the app's timers while its user reads the SMS.
  watch(idleAt, (end, _, onCleanup) => {
    const timer = setInterval(() => {
      const left = Math.round((end - Date.now()) / 1000)
      timeCount.value = left > 0 ? left : IDLE
      if (left <= 0) clearInterval(timer)
    }, 1000)
    onCleanup(() => clearInterval(timer))
  })

  const wrongNumber = (): Check => [!isMobileNumber(phone.value), '请输入正确的手机号', '手机号']

  async function send(voice: Voice) {
    const mobile = phone.value
    // for a change of number the back end expects client type 1 from every phone
    const { accessToken } = await done(
      getCodeAc({ ...signed(mobile), ...(purpose === FOR_CHANGE && { clientType: 1 }) }),
    )
    if (!accessToken) throw new NoAnswer()
    const answer = await voice(() => getCode(mobile, accessToken, purpose)).catch((error: unknown) => {
      // without an answer the SMS may have been sent all the same
      isCode.value ||= error instanceof NoAnswer
      throw error
    })
    if (!isSame(answer.code, 0)) return page.toast(answer.msg || '发送失败！')
    isCode.value = true
    timeCount.value = IDLE - 1
    idleAt.value = Date.now() + timeCount.value * 1000
  }

  function askForCode() {
    if (timeCount.value !== IDLE) return
    if (!tellProblem([wrongNumber()])) void run(send)
  }

  /** Sends a code whose answer is needed. A code counts once: if the answer is lost, another has to be asked for. */
  async function spend<Answer>(send: () => Promise<Answer>) {
    try {
      return await send()
    } catch (error) {
      if (!(error instanceof NoAnswer)) throw error
      code.value = ''
      page.toast('网络异常，请重新获取验证码')
      throw ALREADY_SHOWN
    }
  }

  return {
    code,
    askForCode,
    spend,
    /** The text of the button that asks for a code. */
    wait: computed(() => (timeCount.value === IDLE ? '获取验证码' : `${timeCount.value}s`)),
    isWaiting: computed(() => timeCount.value !== IDLE),
    checks: computed((): Check[] => [
      wrongNumber(),
      [!isCode.value, '请先获取验证码'],
      [!code.value, '请输入验证码', '验证码'],
    ]),
  }
}
