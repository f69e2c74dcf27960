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
    /** A session that may still be open, by store and login. Older apps stored it as JSON text. */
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

/** A session that is open, or may be. Every try to play has its own, and answers to an older one are dropped. */
interface Held {
  readonly cameraId: string
  /** Sent again unchanged until it is answered: the service opens only one session for a request id. */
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
  /** The camera on the screen, which may be another one than the session's. */
  cameraId: Ref<string>
  /** The line below the picture that says what is going on. */
  message: Ref<string>
}

/**
 * Opens one session at the camera service at a time, and holds it until the service has confirmed its end.
 * As long as nobody knows how a session stands, no second one is opened.
 */
export function usePlaySession({ storeId, cameraId, message }: Page) {
  const phase = ref<Phase>('idle')
  const held = shallowRef<Held>()
  /** The address of the stream that plays now, once it has been checked. */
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
    // without room on the phone the stream still plays: a session that a killed app leaves open expires by itself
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
    // an answer without a session id leaves the known one in place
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
        // states that the app does not know count as unknown: then there are buttons to go on with
        say(record.state === 'expired' ? 'expired' : 'unknown', '播放状态尚未确认，请查询状态或重试原请求后再停止。')
    }
  }

  /** Asks the service for a session, or asks again with the same request. */
  async function create() {
    const own = held.value
    if (!own?.request || own.isAsking || own.isStopping) return
    if (!['idle', 'stopped', 'failed', 'unknown'].includes(phase.value)) return
    say('starting', '正在建立加密播放会话…')
    // stored before the session exists, since the app may be killed at any time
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
        // an earlier try of the same request may have opened a session
        stopVideoSessionQuietly(own.session?.sessionId)
        letGo()
        return say('failed', errorText(error, '创建播放会话失败'))
      }
      say('unknown', `${errorText(error, '网络响应未确认')}；请查询状态或重试原请求，勿重复开始。`)
    }
  }

  /** Plays the camera on the screen, live or from `startTime` of its recordings. */
  function play(mode: PlayRequest['mode'], startTime?: string) {
    if (held.value) return
    const request = { cameraId: cameraId.value, mode, requestId: generateRequestId(), startTime }
    hold({ cameraId: request.cameraId, request, recoveryKey: recoveryKeyOf(storeId.value) })
    return create()
  }

  /** Asks the service how the session stands. */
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
    // a renewal's answer no longer matters once the player has ended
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
    // a session can only be stopped by its id, so that is asked for first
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

  /** Ends the session when the page goes out of sight, without waiting for the service. Coming back starts nothing. */
  function leave() {
    endPlayer()
    if (!held.value) return
    stopVideoSessionQuietly(held.value.session?.sessionId)
    letGo()
    say('idle', '切入后台已自动释放视频连接，返回后可重新开始播放。')
  }
  onScopeDispose(leave)

  /** The stream broke off. Its session is no longer renewed, but stays open until the person stops it. */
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
  /** Takes up the session that a killed app has left open. */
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
    /** While a session is open, neither camera nor day nor time can be changed. */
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
    /** For another camera: the last one's outcome is no longer shown. */
    forget: () => (phase.value = 'idle'),
  }
}
