/*
 * Holds the chosen day, its month and the chosen second, and loads what the camera has recorded
 * for them. A new day clears the old segments, loads the month's marks if the month changed, and
 * then the day's segments. Both loads go through `run`, which raises the shared `isBusy`; since
 * the page counts as closed while that is set, the loads have to follow one another. Loaded
 * segments may move the chosen second, from which `instant`, `hasRecording` and `next` are
 * derived.
 */
import { computed, onScopeDispose, ref, type Ref, shallowRef } from 'vue'
import { fetchVideoCalendar, fetchVideoRecordings } from '@/api/equipmentVideo'
import { chinaDate } from '@/api/videoChecks'
import { getFutureDate } from '@/shared/lib/dates'
import { clockOf, SECONDS_OF_DAY, withinDay } from '../cameras/dayTime'
import { errorText } from './usePlaySession'

/**
 * Compared as text: with the fixed form YYYY-MM-DD, the order of the letters is the order of the
 * days.
 */
export const FIRST_DAY = '2000-01-01'

export interface Segment {
  /** Bounds in seconds of the chosen day. */
  start: number
  /**
   * Exclusive: a segment from 0 to 600 covers second 599 but not 600.
   */
  end: number
  /** The whole length in seconds, with any part that lies on another day. */
  lasts: number
}

interface Page {
  cameraId: Ref<string>
  message: Ref<string>
  /** Set while recordings are loaded: nothing can be chosen then. */
  isBusy: Ref<boolean>
  /** Whether camera, day and time are locked. */
  isClosed: () => boolean
  isReady: () => boolean
}

/** A day of a camera's recordings and the second from which it is to be played, all in Beijing's time. */
export function useRecordedDay({ cameraId, message, isBusy, isClosed, isReady }: Page) {
  const today = chinaDate()
  const date = ref(today)
  const month = ref(today.slice(0, 7))
  const marks = shallowRef<Record<string, boolean>>({})
  const isSupported = ref(false)
  const segments = shallowRef<Segment[]>([])
  const isLoaded = ref(false)
  const seconds = ref(9 * 3600)

  // Keeps `load` from asking for the day when the page was left while the month was still loading.
  let isGone = false
  onScopeDispose(() => (isGone = true))
  const canAsk = () => !isGone && !isClosed() && isReady()

  // Never rejects because of a failed job: the error becomes the message and `isBusy` is lowered
  // again. So after a failed month the day is still loaded.
  async function run(job: () => Promise<void>) {
    isBusy.value = true
    try {
      await job()
    } catch (error) {
      message.value = errorText(error, '请求失败')
    }
    isBusy.value = false
  }

  function forgetMonth() {
    marks.value = {}
    isSupported.value = false
  }
  function forgetDay() {
    segments.value = []
    isLoaded.value = false
  }

  async function loadMonth() {
    if (!canAsk()) return
    await run(async () => {
      forgetMonth()
      const [year, number] = month.value.split('-').map(Number)
      const answer = await fetchVideoCalendar({ cameraId: cameraId.value, year, month: number })
      const days = typeof answer?.days === 'object' && answer.days ? answer.days : {}
      // Keys may be whole dates or bare day numbers: in 2027-03 the key "5" becomes 2027-03-05.
      const dayOf = (key: string) => (key.includes('-') ? key : `${month.value}-${key.padStart(2, '0')}`)
      marks.value = Object.fromEntries(Object.entries(days).map(([key, mark]) => [dayOf(key), mark]))
      isSupported.value = answer?.supported === true
      message.value = isSupported.value ? '已查询当月录像日期分布' : '录像机未提供月度分布，可按日期逐日查询'
    })
  }

  // Clamped to the chosen day. A recording from 23:50 the evening before until 00:10 gets start 0
  // and end 600, while `lasts` stays 1200.
  const secondOf = (time: number) =>
    Math.min(SECONDS_OF_DAY, Math.max(0, Math.floor((time - Date.parse(`${date.value}T00:00:00+08:00`)) / 1000)))

  async function loadDay() {
    if (!canAsk()) return
    await run(async () => {
      forgetDay()
      const answer = await fetchVideoRecordings({ cameraId: cameraId.value, date: date.value })
      const recordings = Array.isArray(answer?.recordings) ? answer.recordings : []
      segments.value = recordings
        .map((recording) => [Date.parse(recording.start), Date.parse(recording.end)])
        .filter(([start, end]) => start <= end)
        .sort(([one], [other]) => one - other)
        .map(([start, end]) => ({
          start: secondOf(start),
          end: secondOf(end),
          lasts: Math.round((end - start) / 1000),
        }))
      isLoaded.value = true
      const [first] = segments.value
      // A chosen second that lies in a recording is kept; otherwise it jumps to the first one of
      // the day.
      if (first && !hasRecording.value) seconds.value = withinDay(first.start)
      message.value = first ? `已查询到 ${segments.value.length} 个录像片段` : '当天没有查到录像'
    })
  }

  async function chooseDay(day: string) {
    if (isClosed() || !/^\d{4}-\d\d-\d\d$/.test(day) || day > today || day < FIRST_DAY) return
    // Has to be worked out before `month` is overwritten below.
    const isOtherMonth = day.slice(0, 7) !== month.value
    date.value = day
    month.value = day.slice(0, 7)
    // Cleared before the month is asked for, so that the old day's segments do not stand under the
    // new date meanwhile.
    forgetDay()
    if (isOtherMonth) await loadMonth()
    await loadDay()
  }

  async function chooseMonth(next: string) {
    if (isClosed() || !/^\d{4}-\d\d$/.test(next) || next > today.slice(0, 7) || next < FIRST_DAY.slice(0, 7)) return
    month.value = next
    await loadMonth()
  }

  function chooseSecond(value: number) {
    if (!isClosed() && Number.isFinite(value)) seconds.value = withinDay(value)
  }

  const isWithin = ({ start, end }: Segment) => start <= seconds.value && seconds.value < end
  const hasRecording = computed(() => segments.value.some(isWithin))
  // Relies on the segments being sorted by start; undefined after the last one.
  const next = computed(() => segments.value.find(({ start }) => start > seconds.value)?.start)

  return {
    today,
    date,
    month,
    marks,
    isSupported,
    segments,
    isLoaded,
    seconds,
    clock: computed(() => clockOf(seconds.value)),
    /** The chosen moment, as a session is asked for it. */
    instant: computed(() => `${date.value}T${clockOf(seconds.value)}+08:00`),
    hasRecording,
    isWithin,
    /** The second at which the next recording begins. */
    next,
    chooseDay,
    // Asks for readiness first, since `chooseDay` would change the date even where nothing can be
    // loaded. Its bounds also stop a step past today.
    moveDay: (days: number) => (isReady() ? chooseDay(getFutureDate(date.value, days)) : undefined),
    chooseMonth,
    chooseSecond,
    loadDay,
    async load() {
      await loadMonth()
      await loadDay()
    },
    // Day, month and second stay chosen, so another camera is looked at for the same moment.
    forget() {
      forgetMonth()
      forgetDay()
    },
  }
}
