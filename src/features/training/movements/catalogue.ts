import { computed, shallowRef } from 'vue'
import { type EquipmentGroup, movementsCatalog, movementsList, positionList } from '@/api/movements'
import { aloud, infoOf, isAskedQuietly, LoginExpired, type Voice } from '@/api/request'
import type { Id, Named } from '@/api/types'
import { stored } from '@/platform/storage'
import { useAnswer } from '@/shared/composables/useAnswer'

declare module '@/platform/events' {
  interface Events {
    /** A movement of the coach's own has been saved. */
    GetMovement: undefined
    /** A movement of the coach's own has been deleted; this is its id. */
    delMovementBack: Id
  }
}

/** The part for a coach's own movements. The back end knows it as position 0, but does not list it. */
export const OWN: Named = { id: 0, name: '自定义' }

interface Catalogue {
  /** The login that it was loaded with. */
  token: string
  filledAt: number
  positions: Named[]
  groups: Map<Id, Promise<EquipmentGroup[]>>
}

const FRESH_FOR = 300_000
/** Kept after the page has closed, since a coach opens the picker for each stage. */
let kept: Catalogue | undefined

const tokenNow = () => stored('token') ?? ''

const listed = (groups?: EquipmentGroup[] | null) =>
  (groups ?? []).map(({ equipmentId, equipmentName, movementsList }) => ({
    equipmentId,
    equipmentName,
    movementsList: movementsList ?? [],
  }))

async function askForAll(voice: Voice): Promise<Pick<Catalogue, 'positions' | 'groups'>> {
  try {
    const info = await infoOf(movementsCatalog())
    if (Array.isArray(info?.positions)) {
      const positions = [...info.positions, OWN]
      const lists = positions.map(({ id }) => [id, Promise.resolve(listed(info.movementsByPosition?.[id]))] as const)
      return { positions, groups: new Map(lists) }
    }
  } catch (error) {
    if (error instanceof LoginExpired) throw error
  }
  // without a whole catalogue, the movements for each part of the body are loaded when it is opened
  const info = await voice(() => infoOf(positionList()))
  return { positions: [...(info ?? []), OWN], groups: new Map() }
}

async function catalogueNow(voice: Voice) {
  const token = tokenNow()
  if (kept?.token === token && Date.now() - kept.filledAt < FRESH_FOR) return kept
  const all = await askForAll(voice)
  return (kept = { token, filledAt: Date.now(), ...all })
}

function groupsAt({ groups }: Catalogue, positionId: Id) {
  const known = groups.get(positionId)
  if (known) return known
  const asked = infoOf(movementsList({ positionId })).then(listed)
  groups.set(positionId, asked)
  asked.catch(() => groups.get(positionId) === asked && groups.delete(positionId))
  return asked
}

/** The catalogue of movements. It shows one part of the body at a time, at first the first one. */
export function useCatalogue() {
  const positions = shallowRef<Named[]>([])
  const position = shallowRef<Named>()

  let catalogue: Promise<Catalogue> | undefined
  async function open(voice: Voice) {
    const asked = (catalogue ??= catalogueNow(voice))
    try {
      return await asked
    } catch (error) {
      if (catalogue === asked) catalogue = undefined
      throw error
    }
  }

  /** Forgets the lists that a coach's own movements may have changed. */
  const dropOwn = (opened?: Catalogue) => {
    for (const id of [OWN.id, position.value?.id]) if (id !== undefined) opened?.groups.delete(id)
  }

  const answer = useAnswer(async (voice) => {
    // the app reloads by itself after a write without an answer, when the stored lists may be out of date
    const isOutdated = isAskedQuietly()
    const opened = await open(voice)
    if (isOutdated) dropOwn(opened)
    positions.value = opened.positions
    const at = (position.value ??= opened.positions[0])
    return { at, groups: await voice(() => groupsAt(opened, at.id)) }
  })
  /** The movements of the chosen part; undefined while another part's are still there. */
  const groups = computed(() => (answer.info?.at === position.value ? answer.info?.groups : undefined))

  return {
    positions,
    position,
    groups,
    hasFailed: computed(() => answer.status === 'failed'),
    retry: answer.retry,
    show(chosen: Named) {
      position.value = chosen
      void answer.reloadOrClear()
    },
    /** To be called after the coach has changed movements of his own. */
    async askAgain() {
      dropOwn(await open(aloud).catch(() => undefined))
      await answer.reloadOrClear()
    },
  }
}
