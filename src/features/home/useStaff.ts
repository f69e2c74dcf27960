import { inject, onUnmounted, provide, ref, shallowRef, type InjectionKey } from 'vue'
import { baseInfo, changePosition, changeStore, getMaxDataPerm, type StaffProfile, userStoreList } from '@/api/account'
import { done, quietly } from '@/api/request'
import { isCurrentSession, takeLogin, takeStore } from '@/api/session'
import { getIsTrainingLog } from '@/api/trainingTemplates'
import type { Id, Named } from '@/api/types'
import { usePage } from '@/platform/pages'
import { store, stored } from '@/platform/storage'
import { registerLoader } from '@/shared/composables/pageLoaders'
import { STILL_SENDING, useBusy } from '@/shared/composables/useBusy'
import { useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import { useCentral } from '@/shared/session/central'
import { currentStoreId, currentStoreName } from '@/shared/session/current'
import { storeRights } from '@/shared/session/rights'
import { jobOf } from '@/shared/staff/jobs'
import type { Tabs } from './useTabs'

declare module '@/platform/storage' {
  interface StoredValues {
    /** 1 if people who finish a training log are asked whether to make it a template. */
    templateFlag: number | string
    /** By user id: 1 if the person may approve contracts, as last heard. */
    [approver: `approval-${string}`]: number | string
  }
}

export interface StaffRecord extends Partial<StaffProfile> {
  storeList: Named[]
  job: Id[]
  jobList: Named[]
  jobId: Id | ''
  jobName: string
}

const staffKey: InjectionKey<Staff> = Symbol('staff')
export type Staff = ReturnType<typeof createStaff>

const asList = <T>(value: T[] | undefined | null) => (Array.isArray(value) ? value : [])

// A choice may outlive the home screen on which it was made.
/** The store that an unanswered switch may have moved the login to. */
let unconfirmedStore: Named | undefined
/** How many jobs that the person has chosen are on their way to the server. */
let chosenJobs = 0
/** Of the home screen that was made last. */
let refreshHome = () => Promise.resolve()

/** Who is signed in, for the home screen and its tabs: the rights, and the two switches of job and store. */
export function createStaff({ pageIndex, currentTab, resetTab }: Tabs) {
  const page = usePage()
  const userId = stored('userId') ?? ''
  const jobKey = `job-${userId}` as const
  const approvalKey = `approval-${userId}` as const
  // The stored rights count until the new ones have come, or tiles would move under the finger.
  const permissions = shallowRef(asList(stored('permissions')))
  const dataAuthority = ref(stored('dataAuthority'))
  const data = shallowRef<StaffRecord>({
    storeList: [],
    approval: stored(approvalKey),
    ...jobsOf(asList(stored('jobList'))),
  })
  /** The app could not find out who is signed in. */
  const isLost = ref(false)

  let refreshing: symbol | undefined
  let isKnown = false
  /** The job that the server was last told of: it counts members by this one. */
  const syncedJobId = ref<Id>()
  const jobSwitch = useBusy()
  const storeSwitch = useBusy()
  const once = useOnce()
  let isGone = false
  onUnmounted(() => {
    isGone = true
    // answers that come later may concern another store than the next home screen
    refreshing = undefined
  })

  /** Changes the job. With `isSync` the server is only told which job is shown, and a failure is not mentioned. */
  async function changeJob(job: Named | undefined, isSync = false) {
    if (!job?.id || (isSync && (chosenJobs || jobSwitch.isBusy.value || isSame(syncedJobId.value, job.id)))) return
    const work = async () => {
      await once({ deed: ['changeJob'], content: job.id, send: () => changePosition({ position: job.id }) }).catch(
        (error: unknown) => {
          // the server may have changed the job after all, so it has to be told again which one is shown
          syncedJobId.value = undefined
          if (!isSync) void refreshPerson()
          throw error
        },
      )
      syncedJobId.value = job.id
      data.value = { ...data.value, jobId: job.id, jobName: job.name }
      store(jobKey, job)
      if (isGone) void refreshHome()
      else resetTab()
    }
    if (isSync) return jobSwitch.run(work, { noAnswer: null })
    if (jobSwitch.isBusyWith('choice')) return page.toast(STILL_SENDING)
    chosenJobs++
    // it waits for what the app tells by itself; only another choice meanwhile is dropped
    await jobSwitch.run(work, { to: 'choice', owner: job.name }).finally(() => chosenJobs--)
  }

  /** A person's jobs. The one chosen last is in front, else the first. */
  function jobsOf(job: Id[]) {
    const jobList = job.map(jobOf)
    const kept = stored(jobKey)
    const chosen = jobList.find(({ id }) => isSame(id, kept?.id)) ?? jobList.at(0)
    return { job, jobList, jobId: chosen?.id ?? '', jobName: chosen?.name ?? '' }
  }

  function takeProfile(profile: Partial<StaffProfile>) {
    isKnown ||= Boolean(profile.userId)
    const jobs = jobsOf(asList(profile.job))
    const chosen = jobs.jobList.find(({ id }) => id === jobs.jobId)
    data.value = { ...profile, ...jobs, storeList: data.value.storeList }
    void changeJob(chosen, true)
    store('jobList', jobs.job)
    store(jobKey, chosen)
    store(approvalKey, profile.approval)
  }

  function takeStores(stores: Named[] | undefined) {
    data.value = { ...data.value, storeList: asList(stores) }
    store('storeList', asList(stores))
  }

  /** Loads who is signed in, once at a time. A change of store loads anew at once, and drops the older answers. */
  async function refreshPerson(isNewStore = false) {
    if (refreshing && !isNewStore) return
    const mine = (refreshing = Symbol('refresh'))
    const token = stored('token') ?? ''
    const take = async <T>(call: Promise<T>, use: (answer: T) => void) => {
      const answer = await call
      if (refreshing === mine && isCurrentSession(token)) use(answer)
    }
    await Promise.allSettled([
      take(done(userStoreList()), ({ info }) => takeStores(info)),
      take(done(baseInfo()), ({ info }) => info && takeProfile(info)),
      take(getMaxDataPerm(), (rights) => {
        storeRights(rights)
        dataAuthority.value = stored('dataAuthority')
        if (rights.permissions) permissions.value = rights.permissions
        const { storeId: id, storeName: name = '' } = rights
        // a login whose rights were refused at first is in no store yet
        const next = currentStoreId() || !id ? unconfirmedStore : { id, name }
        if (next && isSame(id, next.id)) {
          moveTo(next)
          resetTab()
        }
      }),
      take(done(getIsTrainingLog()), ({ info }) => store('templateFlag', info)),
    ])
    if (refreshing !== mine) return
    refreshing = undefined
    isLost.value = !isKnown
    // without a network at the start the tabs have not loaded anything either
    if (isKnown) void quietly(retryRest)
  }
  const retryRest = registerLoader({ hasFailed: () => isLost.value, load: refreshPerson })
  refreshHome = refreshPerson

  /** For the button that shows when the start has failed. */
  function tryAgain() {
    isLost.value = false
    resetTab()
    return refreshPerson()
  }

  function moveTo({ id, name }: Named, info = stored('userData')) {
    unconfirmedStore = undefined
    useCentral().setStoreData({ storeId: id, storeName: name })
    store('userData', info)
    // other open pages still show the old store, and have to be closed first
    if (!page.isAlone()) return
    if (isGone) takeStore()
    else takeLogin()
  }

  /** Moves the login to another store, and then calls `moved`. */
  async function switchStore(next: Named, moved: () => void) {
    const startedOn = pageIndex.value
    let hasMoved = false
    await storeSwitch.run(
      async () => {
        const token = stored('token') ?? ''
        const { info } = await once({
          deed: ['changeStore'],
          content: next.id,
          send: () => changeStore(next.id),
          find: async () =>
            isSame((await getMaxDataPerm()).storeId, next.id) ? { info: stored('userData') } : undefined,
        }).catch((error: unknown) => {
          unconfirmedStore = next
          throw error
        })
        if (!isCurrentSession(token)) return
        moveTo(next, info)
        if (isGone) return
        void refreshPerson(true)
        moved()
        hasMoved = true
      },
      { owner: next.name },
    )
    // another tab was opened before the answer came: it has loaded the old store
    if (hasMoved && pageIndex.value !== startedOn) currentTab()?.becameCurrent(false)
  }

  const staff = {
    permissions,
    dataAuthority,
    data,
    syncedJobId,
    isLost,
    tryAgain,
    changeJob,
    switchStore,
    isSwitchingStore: storeSwitch.isBusy,
    refreshPerson,
  }
  provide(staffKey, staff)
  return staff
}

export const useStaff = () => inject(staffKey)!

const storedStore = (): Named => ({ id: currentStoreId(), name: currentStoreName() })

/** The store that a tab shows, and the switch to another. */
export function useTabStore(resetData: () => void) {
  const page = usePage()
  const { switchStore, isSwitchingStore } = useStaff()
  const current = shallowRef(storedStore())
  /** The store whose records the tab holds. After a switch on another tab `current` already names the new store. */
  let loadedId = current.value.id

  function readStore() {
    current.value = storedStore()
    loadedId = current.value.id
  }
  const isOutdated = () => !isSame(storedStore().id, loadedId)
  return {
    current,
    /** To be called by `resetData`, which then loads the records of this store. */
    readStore,
    /** Whether the store has been switched on another tab. */
    isOutdated,
    chooseStore(next: Named) {
      if (isSame(next.id, current.value.id)) return undefined
      return isSwitchingStore.value ? page.toast(STILL_SENDING) : switchStore(next, resetData)
    },
    /** After a switch on another tab: shows the new store, and tells the server once more. */
    async repeatSwitch() {
      readStore()
      await switchStore(current.value, () => {})
    },
  }
}
