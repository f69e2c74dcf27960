import { inject, onUnmounted, provide, ref, shallowRef, type InjectionKey } from 'vue'
import { baseInfo, changePosition, changeStore, getMaxDataPerm, type StaffProfile, userStoreList } from '@/api/account'
import { done, quietly } from '@/api/request'
import { isCurrentSession, takeLogin } from '@/api/session'
import { getIsTrainingLog } from '@/api/trainingTemplates'
import type { Id, Named } from '@/api/types'
import { usePage } from '@/platform/pages'
import { store, stored } from '@/platform/storage'
import { registerLoader } from '@/shared/composables/pageLoaders'
import { useBusy } from '@/shared/composables/useBusy'
import { useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import { useCentral } from '@/shared/session/central'
import { storeRights } from '@/shared/session/rights'
import { jobOf } from '@/shared/staff/jobs'
import type { Tabs } from './useTabs'

declare module '@/platform/storage' {
  interface StoredValues {
    /** 1: a finished training log asks whether to become a template. */
    templateFlag: number | string
    /** By user id: 1 may approve contracts, as the profile last said. */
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

/** Who is signed in, for the home screen and its tabs: the rights, and the two switches of job and store. */
export function createStaff({ pageIndex, currentTab, resetTab }: Tabs) {
  const page = usePage()
  const userId = stored('userId') ?? ''
  const jobKey = `job-${userId}` as const
  const approvalKey = `approval-${userId}` as const
  // What was true at the last visit holds until the answers come, or tiles would move under the finger.
  const permissions = shallowRef(asList(stored('permissions')))
  const dataAuthority = ref(stored('dataAuthority'))
  const data = shallowRef<StaffRecord>({
    storeList: [],
    approval: stored(approvalKey),
    ...jobsOf(asList(stored('jobList'))),
  })
  /** Nobody has said yet who the signed-in person is, and the last asking failed. */
  const isLost = ref(false)

  let refreshing: symbol | undefined
  let isKnown = false
  /** The job that the server counts for. */
  const syncedJobId = ref<Id>()
  const jobSwitch = useBusy()
  const storeSwitch = useBusy()
  const once = useOnce()
  /** Where the login may be, since nobody has answered the switch there. */
  let perhapsIn: Named | undefined
  // the next home screen may have moved to another store when these answers come
  onUnmounted(() => (refreshing = undefined))

  /** Chosen by the person, or told to the server once for this home screen: then nobody hears of a failure. */
  async function changeJob(job: Named | undefined, isSync = false) {
    if (!job?.id || (isSync && (jobSwitch.isBusy.value || isSame(syncedJobId.value, job.id)))) return
    await jobSwitch.run(
      async () => {
        await once({ deed: ['changeJob', job.id], send: () => changePosition({ position: job.id }) }).catch(
          (error: unknown) => {
            // the server may count for the other job by now, so it is told again which one is shown
            syncedJobId.value = undefined
            if (!isSync) void refreshPerson()
            throw error
          },
        )
        syncedJobId.value = job.id
        data.value = { ...data.value, jobId: job.id, jobName: job.name }
        store(jobKey, job)
        resetTab()
      },
      { noAnswer: isSync ? null : undefined },
    )
  }

  /** The jobs held, and the one among them that the person chose last. */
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

  /** One at a time; a store switch starts a new one at once, and the answers of the one before are dropped. */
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
        if (perhapsIn && isSame(rights.storeId, perhapsIn.id)) {
          moveTo(perhapsIn)
          resetTab()
        }
      }),
      take(done(getIsTrainingLog()), ({ info }) => store('templateFlag', info)),
    ])
    if (refreshing !== mine) return
    refreshing = undefined
    isLost.value = !isKnown
    // a start without a network left all tabs without theirs
    if (isKnown) void quietly(retryRest)
  }
  const retryRest = registerLoader({ hasFailed: () => isLost.value, load: refreshPerson })

  /** Without a network at the start: the person asks once more. */
  function tryAgain() {
    isLost.value = false
    resetTab()
    return refreshPerson()
  }

  function moveTo({ id, name }: Named, info = stored('userData')) {
    perhapsIn = undefined
    useCentral().setStoreData({ storeId: id, storeName: name })
    store('userData', info)
    // any other page still shows the store before
    if (page.isAlone()) takeLogin()
  }

  /** Moves the login to another store; `moved` runs when the server has done it. */
  async function switchStore(next: Named, moved: () => void) {
    const startedOn = pageIndex.value
    let hasMoved = false
    await storeSwitch.run(async () => {
      const token = stored('token') ?? ''
      const { info } = await once({
        deed: ['changeStore', next.id],
        send: () => changeStore(next.id),
        find: async () =>
          isSame((await getMaxDataPerm()).storeId, next.id) ? { info: stored('userData') } : undefined,
      }).catch((error: unknown) => {
        perhapsIn = next
        throw error
      })
      if (!isCurrentSession(token)) return
      moveTo(next, info)
      void refreshPerson(true)
      moved()
      hasMoved = true
    })
    // a tab chosen before the answer still found the old store
    if (hasMoved && pageIndex.value !== startedOn) currentTab()?.becameCurrent?.()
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
    refreshPerson,
  }
  provide(staffKey, staff)
  return staff
}

export const useStaff = () => inject(staffKey)!

const storedStore = (): Named => ({ id: stored('storeId') ?? '', name: String(stored('storeName') ?? '') })

/** The store that a tab shows, and the switch to another. */
export function useTabStore(resetData: () => void) {
  const { switchStore } = useStaff()
  const current = shallowRef(storedStore())
  /** Whose records the tab holds. After a switch elsewhere `current` names the new store before they have come. */
  let loadedId = current.value.id

  function readStore() {
    current.value = storedStore()
    loadedId = current.value.id
  }
  const isOutdated = () => !isSame(storedStore().id, loadedId)
  return {
    current,
    /** For `resetData`, which loads the tab's records. */
    readStore,
    /** The login has moved to another store since. */
    isOutdated,
    chooseStore: (next: Named) => (isSame(next.id, current.value.id) ? undefined : switchStore(next, resetData)),
    /** Another tab has switched, and the server hears of it once more. The login is there already, whatever that brings. */
    async repeatSwitch() {
      readStore()
      await switchStore(current.value, () => {})
    },
  }
}
