import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import { aiRevoke, type AiSkill, aiSkill, type AiStatus, aiStatus } from '@/api/assistant'
import { assistantPrefix } from '@/api/settings'
import { NoAnswer } from '@/platform/http'
import { usePage } from '@/platform/pages'

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
const BEARER = new RegExp(`Authorization:[ \\t]*Bearer[ \\t]+(${escaped(assistantPrefix)}[\\w-]{43})(?=\\s|$)`)

/** What to tell the company's own bot; empty unless the prompt holds a credential. */
export function bindingCommand(installText = '') {
  const credential = BEARER.exec(installText)?.[1]
  return credential ? `绑定 ${credential}` : ''
}

/**
 * Somebody's right to let an assistant read the club's figures. The prompt with the credential cannot be fetched a
 * second time: only this page holds it, and only while it is in front.
 */
export function useAssistant() {
  const status = shallowRef<AiStatus>()
  const skill = shallowRef<AiSkill>()
  const isBusy = ref(false)
  const error = ref('')
  let isInFront = false

  let underWay = Promise.resolve()

  /** Does one thing at a time, and shows how it failed. */
  const run = (work: () => Promise<unknown>, otherwise: string) =>
    isBusy.value ? Promise.resolve() : (underWay = attempt(work, otherwise))

  async function attempt(work: () => Promise<unknown>, otherwise: string) {
    isBusy.value = true
    try {
      await work()
    } catch (reason) {
      error.value = (reason as Error).message || otherwise
    } finally {
      isBusy.value = false
    }
  }

  const read = async () => void (status.value = await aiStatus())

  const refresh = () =>
    run(async () => {
      error.value = ''
      await read().catch((reason: unknown) => {
        // a prompt on the screen can never be fetched again: it stays, and so does what is known of it
        if (!skill.value) status.value = undefined
        throw reason
      })
    }, '读取权限状态失败')

  const issue = (reset: boolean) =>
    run(async () => {
      if (!status.value) return
      error.value = ''
      let isIssued = false
      try {
        const answer = await aiSkill(status.value.version, reset)
        if (!isInFront) return
        isIssued = true
        skill.value = answer
        status.value = { ...status.value, hasToken: true }
        await read()
      } catch (reason) {
        if (!isIssued) {
          // the credential may have been reset after all: then the older prompt no longer works
          if (reset && reason instanceof NoAnswer) skill.value = undefined
          await read().catch(() => (status.value = undefined))
        }
        throw reason
      }
    }, '生成提示词失败')

  const revoke = () =>
    run(async () => {
      try {
        await aiRevoke()
      } catch (reason) {
        const isThere = () => status.value?.hasToken === true
        const hasToken = !(reason instanceof NoAnswer) || (await read().then(isThere, () => undefined))
        // the credential may be gone after all: then the prompt no longer works
        if (!hasToken) skill.value = undefined
        if (hasToken === false) return
        // whoever has left would take the credential for revoked
        if (!isInFront) page.toast((reason as Error).message || '撤销凭证失败')
        throw reason
      }
      skill.value = undefined
      status.value = { ...status.value, hasToken: false }
      await read()
    }, '撤销凭证失败')

  function leave() {
    isInFront = false
    skill.value = undefined
  }
  const page = usePage()
  page.on('show', () => {
    isInFront = true
    void underWay.then(refresh)
  })
  page.on('hide', leave)
  onScopeDispose(leave)

  return {
    status,
    skill,
    isBusy,
    error,
    command: computed(() => bindingCommand(skill.value?.installText)),
    refresh,
    issue,
    revoke,
  }
}
