/*
 * Holds the fields of a scene's form and saves them as a new scene or over the stored one. A
 * stored scene is loaded first and copied into the form by a watcher; save then builds one body
 * from the form and passes it to add or update. Both hand useOnce a way to find out from the
 * server's data whether the change was made.
 */
import { computed, reactive, watch } from 'vue'
import {
  addScene,
  getStoreSwitchScene,
  type Scene,
  type SceneBody,
  sceneDetail,
  type SwitchAction,
  type Timer,
  updateScene,
} from '@/api/powerSwitches'
import { infoOf, neededInfoOf } from '@/api/request'
import type { Named } from '@/api/types'
import { useAnswer } from '@/shared/composables/useAnswer'
import { useOnce } from '@/shared/composables/useOnce'
import { hasTaken } from '@/shared/lib/hasTaken'
import { isSame } from '@/shared/lib/isSame'
import { setFields } from '@/shared/lib/setFields'
import { currentStoreId } from '@/shared/session/current'

/** A scene in its form: the stored one with this id, or a new one. */
export function useScene(id: string | null) {
  const scene = reactive<{ name: string; devices: Named[]; executeType: SwitchAction; timer: Timer }>({
    name: '',
    devices: [],
    executeType: 1,
    timer: {},
  })

  const stored = useAnswer(() => neededInfoOf(sceneDetail({ id: id ?? '' })), { starts: id !== null })
  watch(
    () => stored.info,
    (info) => {
      // Without info the form keeps the fields it has.
      if (!info) return
      const { name, deviceList, weekStr, timeStr } = info
      const executeType = isSame(info.executeType, 1) ? 1 : 2
      setFields(scene, { name: name ?? '', devices: deviceList ?? [], executeType, timer: { weekStr, timeStr } })
    },
  )

  const once = useOnce()
  const allScenes = async () => (await infoOf(getStoreSwitchScene())) ?? []
  const add = (body: SceneBody) =>
    once({
      deed: ['newScene', body.name],
      content: body,
      // The ids from before the send tell a new scene from an older one with the same name: with 4
      // and 7 noted, a later 9 may be the new one, if name, type and device count match too.
      mark: async () => ({
        name: body.name,
        type: body.type,
        deviceNum: body.deviceIds.length,
        before: (await allScenes()).map(({ id }) => id),
      }),
      send: () => addScene(body),
      find: async ({ before, ...made }) =>
        (await allScenes()).find((one) => !before.includes(one.id) && hasTaken(one, made)),
      change: (made) => updateScene({ ...body, id: made.id }),
    })

  const update = (id: string, body: SceneBody) =>
    once({
      deed: ['scene', id],
      content: body,
      send: () => updateScene(body),
      async find() {
        // The detail lists devices as objects, so they become ids like those in the body; storeId
        // is taken from the body itself and so cannot make a difference.
        const { deviceList, ...now } = (await infoOf(sceneDetail({ id }))) ?? {}
        const { storeId } = body
        return hasTaken({ ...now, storeId, deviceIds: (deviceList ?? []).map((one) => one.id) }, body)
      },
    })

  function save(type: Scene['type']) {
    // Spreading false adds nothing, so the timer's fields go along with type 2 alone.
    const body: SceneBody = {
      id,
      storeId: currentStoreId(),
      name: scene.name,
      executeType: scene.executeType,
      deviceType: 1,
      deviceIds: scene.devices.map((device) => device.id),
      type,
      ...(type === 2 && scene.timer),
    }
    return id === null ? add(body) : update(id, body)
  }

  return {
    scene,
    stored,
    /** False while a stored scene is loading: there is nothing to change or remove yet. */
    isThere: computed(() => id === null || stored.status === 'there'),
    save,
  }
}
