import { computed, onScopeDispose, ref, type Ref, shallowReactive, shallowRef } from 'vue'
import {
  createPlaySession,
  fetchPlaySessionStatus,
  type PlayRequest,
  type PlaySession,
  renewPlaySession,
  stopPlaySession,
  stopVideoSessionQuietly,
  VideoError,
} from '@/api/equipmentVideo'
import { generateRequestId, validatePlayUrl } from '@/api/videoChecks'
import { store, stored, storeSafely } from '@/platform/storage'
import { logMistake } from '@/shared/lib/logMistake'

interface Recovery {
  cameraId: string | null
  sessionId: string | null
  pendingCreate: PlayRequest | null
}
declare module '@/platform/storage' {
  interface StoredValues {
    /** By store and login: a session that is held, or may be. Older apps wrote it as JSON text. */
    [recovery: `saas-staff-video-recovery:${string}`]: Recovery | string
  }
}

const phases = {
  idle: '等待播放',
  starting: '连接中',
  playing: '播放中',
  stopping: '正在释放',
  stop_pending: '停止待确认',
  unknown: '状态待确认',
  stopped: '已停止',
  failed: '创建失败',
  expired: '会话到期',
}
export type Phase = keyof typeof phases

/** What the page holds at the service, or may hold. An answer that was asked for another one changes nothing. */
interface Held {
  readonly cameraId: string
  /** Repeated unchanged while its outcome is open: the service makes one session of one request id. */
  readonly request?: PlayRequest
  readonly recoveryKey?: `saas-staff-video-recovery:${string}`
  session?: PlaySession
  isAsking?: boolean
  isStopping?: boolean
  isRenewing?: boolean
}

const LEAST_RENEWAL = 10
const USUAL_RENEWAL = 30

const isFinal = (error: unknown) =>
  error instanceof VideoError &&
  (error.auth || error.rejected || /^VIDEO_(CAPACITY|CONFLICT|NOT_FOUND):/.test(error.message))

export function errorText(error: unknown, otherwise: string) {
  if (error instanceof VideoError) return error.message || otherwise
  logMistake(error)
  return otherwise
}

function recoveryKeyOf(storeId: string) {
  const { username, phone, id } = stored('userData') ?? {}
  const login = stored('loginName') || username || phone || id
  return storeId && login ? (`saas-staff-video-recovery:${storeId}:${login}` as const) : undefined
}

interface Page {
  storeId: Ref<string>
  /** The camera that is shown. */
  cameraId: Ref<string>
  /** The page's line of state. */
  message: Ref<string>
}

/**
 * One session of the camera service at a time, from the wish to watch until its release is confirmed. No second one is
 * started while the outcome of the first is open.
 */
export function usePlaySession({ storeId, cameraId, message }: Page) {
  const phase = ref<Phase>('idle')
  const held = shallowRef<Held>()
  /** The checked address of the stream that plays now. */
  const playUrl = ref('')
  let renewing: ReturnType<typeof setInterval> | undefined

  const isOwn = (one: Held) => held.value === one

  function say(next: Phase, words: string) {
    phase.value = next
    message.value = words
  }

  function hold(own: Held) {
    held.value = shallowReactive(own)
  }
  async function remember({ recoveryKey, cameraId, session, request }: Held) {
    const recovery = { cameraId, sessionId: session?.sessionId ?? null, pendingCreate: request ?? null }
    // a full phone is no reason not to play: what a killed app leaves behind then expires by itself
    if (recoveryKey) await storeSafely(recoveryKey, recovery).catch(() => {})
  }
  function letGo() {
    if (held.value?.recoveryKey) store(held.value.recoveryKey, undefined)
    held.value = undefined
  }

  function endPlayer() {
    clearInterval(renewing)
    renewing = undefined
    playUrl.value = ''
  }
  function startPlayer(own: Held, { playUrl: address, renewAfterSeconds }: PlaySession) {
    try {
      playUrl.value = validatePlayUrl(address)
    } catch (error) {
      return say('unknown', (error as Error).message)
    }
    const seconds = Math.max(LEAST_RENEWAL, Number(renewAfterSeconds) || USUAL_RENEWAL)
    renewing = setInterval(() => void renew(own), seconds * 1000)
  }

  function take(own: Held, record: PlaySession, isPlayed = false) {
    // an answer without an id does not undo the one that is known
    own.session = { ...record, sessionId: record.sessionId || own.session?.sessionId }
    void remember(own)
    endPlayer()
    switch (record.state) {
      case 'playing':
        if (!isPlayed) return say('playing', '原会话仍在播放中，请先点击停止播放确认释放。')
        say('playing', '播放中已锁定通道与时间；停止确认后可重新选时。')
        return startPlayer(own, record)
      case 'stopped':
        letGo()
        return say('stopped', '播放已停止并释放，可切换通道或重新选时。')
      case 'failed':
        letGo()
        return say('failed', '播放会话创建失败，请检查通道状态后重试。')
      default:
        // a state that only the service knows must not bring the page where no button works
        say(record.state === 'expired' ? 'expired' : 'unknown', '播放状态尚未确认，请查询状态或重试原请求后再停止。')
    }
  }

  /** Sends the wish, or sends it again. */
  async function create() {
    const own = held.value
    if (!own?.request || own.isAsking || own.isStopping) return
    if (!['idle', 'stopped', 'failed', 'unknown'].includes(phase.value)) return
    say('starting', '正在建立加密播放会话…')
    // before there can be a session: the app may be killed at any time
    await remember(own)
    if (!isOwn(own)) return
    try {
      const record = await createPlaySession(own.request)
      if (!record) throw new VideoError('')
      if (isOwn(own)) take(own, record, own.cameraId === cameraId.value)
      else stopVideoSessionQuietly(record.sessionId)
    } catch (error) {
      if (!isOwn(own)) return
      if (isFinal(error)) {
        // of a wish that was repeated there may be one
        stopVideoSessionQuietly(own.session?.sessionId)
        letGo()
        return say('failed', errorText(error, '创建播放会话失败'))
      }
      say('unknown', `${errorText(error, '网络响应未确认')}；请查询状态或重试原请求，勿重复开始。`)
    }
  }

  /** The camera shown, live or from an instant of its recordings. */
  function play(mode: PlayRequest['mode'], startTime?: string) {
    if (held.value) return
    const request = { cameraId: cameraId.value, mode, requestId: generateRequestId(), startTime }
    hold({ cameraId: request.cameraId, request, recoveryKey: recoveryKeyOf(storeId.value) })
    return create()
  }

  /** What became of the session? */
  async function recover() {
    const own = held.value
    if (!own || own.isAsking || phase.value === 'starting' || phase.value === 'stopping') return
    const { sessionId } = own.session ?? {}
    own.isAsking = true
    try {
      const name = sessionId ? { sessionId } : { requestId: own.request?.requestId }
      const record = await fetchPlaySessionStatus({ cameraId: own.cameraId, ...name })
      if (!record) throw new VideoError('')
      if (isOwn(own)) take(own, record)
    } catch (error) {
      if (!isOwn(own)) return
      endPlayer()
      say('unknown', errorText(error, '查询会话状态失败'))
    } finally {
      own.isAsking = false
    }
  }

  async function renew(own: Held) {
    const timer = renewing
    const sessionId = own.session?.sessionId
    if (own.isRenewing || !sessionId) return
    // once the player has ended, its renewal no longer matters
    const isMeant = () => isOwn(own) && renewing === timer
    own.isRenewing = true
    try {
      const record = await renewPlaySession(sessionId, own.cameraId)
      if (!record || !isMeant()) return
      if (record.state !== 'playing') return take(own, record)
      own.session = { ...record, sessionId: record.sessionId || sessionId }
      void remember(own)
    } catch {
      if (!isMeant()) return
      endPlayer()
      say('unknown', '会话续租未确认，已暂停拉流，请查询或停止当前会话。')
    } finally {
      own.isRenewing = false
    }
  }

  async function stop() {
    const own = held.value
    if (!own || own.isStopping || own.isAsking || phase.value === 'starting') return
    own.isStopping = true
    endPlayer()
    // without an id nothing can be stopped
    if (!own.session?.sessionId) await recover()
    if (isOwn(own)) await release(own)
    own.isStopping = false
  }
  async function release(own: Held) {
    const sessionId = own.session?.sessionId
    if (!sessionId) return say('unknown', '尚未取得会话编号，请查询状态或重试原请求后再停止。')
    phase.value = 'stopping'
    try {
      const record = await stopPlaySession(sessionId)
      if (!isOwn(own)) return
      if (record?.state === 'stopped') take(own, record)
      else say('stop_pending', '服务器尚未确认释放，请再次点击停止或查询状态。')
    } catch (error) {
      if (isOwn(own)) say('stop_pending', `停止未确认：${errorText(error, '网络异常')}`)
    }
  }

  /** The page goes out of sight. Nobody can wait for the service then, and nothing starts again by itself. */
  function leave() {
    endPlayer()
    if (!held.value) return
    stopVideoSessionQuietly(held.value.session?.sessionId)
    letGo()
    say('idle', '切入后台已自动释放视频连接，返回后可重新开始播放。')
  }
  onScopeDispose(leave)

  /** The stream is broken. Its session stays until it is stopped, but is renewed no more. */
  function lose() {
    if (phase.value !== 'playing') return
    endPlayer()
    message.value = '视频流连接中断，请点击停止播放后重新连接。'
  }

  function readRecovery(key: NonNullable<Held['recoveryKey']>) {
    try {
      const value = stored(key)
      return typeof value === 'string' ? (JSON.parse(value || 'null') as Recovery | null) : value
    } catch {
      store(key, undefined)
    }
  }
  /** Takes up what a killed app has left behind. */
  function restore() {
    const recoveryKey = recoveryKeyOf(storeId.value)
    const recovery = recoveryKey && readRecovery(recoveryKey)
    if (!recovery?.cameraId || !(recovery.sessionId || recovery.pendingCreate)) return
    const { sessionId, pendingCreate } = recovery
    const lastCamera = String(recovery.cameraId)
    hold({
      cameraId: lastCamera,
      recoveryKey,
      request: pendingCreate ?? undefined,
      session: sessionId ? { sessionId } : undefined,
    })
    cameraId.value ||= lastCamera
    say('unknown', '检测到上次未确认释放的播放会话，正在同步状态…')
    return recover()
  }

  return {
    phase,
    phaseLabel: computed(() => phases[phase.value]),
    /** Channel, day and time stay as they are while a session is held. */
    isLocked: computed(() => held.value !== undefined),
    isAsking: computed(() => held.value?.isAsking === true),
    isStopping: computed(() => held.value?.isStopping === true),
    canRetry: computed(() => phase.value === 'unknown' && held.value?.request !== undefined),
    playUrl,
    play,
    retryCreate: create,
    recover,
    stop,
    leave,
    lose,
    restore,
    /** Another camera: how the last session ended no longer matters. */
    forget: () => (phase.value = 'idle'),
  }
}
