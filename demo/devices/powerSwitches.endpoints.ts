/*
 * Lists and turns a store's power switches, keeps the scenes that turn several of them together,
 * and shows the log of operations. Switches and scenes are narrowed to the login's store by
 * switchesIn and scenesIn, so sceneOf refuses another store's scene just like a deleted one. New
 * and changed scenes both pass through sceneFrom, which checks the whole body before anything is
 * written. On and off travel as 1 and 2 in operations and scenes, but as 1 and 0 in a switch's
 * status.
 */
import type * as api from '@/api/powerSwitches'
import { checkStore, type Login } from '../account/login'
import type { Endpoints } from '../club'
import { needs, needsQuery, ok, paged, refuse, wrongCall } from '../shared/answers'
import { nextId } from '../shared/rows'
import { type ClubScene, type ClubSwitch, operate, powerNow, switchesOf } from './powerSwitches'

const codeOf = (turnsOn: boolean) => (turnsOn ? 1 : 2)
const countOf = (switches: ClubSwitch[], isOn: boolean) => switches.filter((one) => one.isOn === isOn).length

/** A switch with its record. After turning by hand, the record still has the old state. */
const rowOf = ({ id, name, isOn, operatedAt, isMute }: ClubSwitch): api.PowerSwitch => {
  const status = Number(isOn)
  // A mute switch has no onlineInfo at all, so its record is the only state the app gets.
  if (isMute) return { id, name, status, lastOperateTime: operatedAt || null }
  // Every fifth id has a record that contradicts the device: switch 5, when on, is sent with
  // status 0 but onlineInfo.status 1.
  return { id, name, status: id % 5 ? status : 1 - status, onlineInfo: { status, lastOperateTime: operatedAt || null } }
}

/** The store's power switches, its scenes, and the log. */
export const behindLogin: Endpoints = (side, club) => {
  const switchesIn = ({ storeId }: Login) => powerNow(club).switches.filter((one) => one.storeId === storeId)
  const scenesIn = ({ storeId }: Login) => powerNow(club).scenes.filter((one) => one.storeId === storeId)
  const sceneOf = (login: Login, id: unknown) =>
    scenesIn(login).find((scene) => scene.id === Number(id)) ?? refuse('场景不存在或已被删除')

  side.get('/staff/switch/getStoreSwitchInfo', (c) => {
    const switches = switchesIn(c.var.login)
    return ok<typeof api.getStoreSwitchInfo>({
      open: countOf(switches, true),
      close: countOf(switches, false),
      total: switches.length,
    })
  })
  side.get('/staff/switch/getStoreSwitchScene', (c) =>
    ok<typeof api.getStoreSwitchScene>(
      scenesIn(c.var.login).map(({ id, name, timer, turnsOn, switchIds }): api.Scene => ({
        id,
        name,
        type: timer ? 2 : 1,
        deviceNum: switchIds.length,
        executeType: codeOf(turnsOn),
      })),
    ),
  )
  side.post('/staff/switch/getOperateDevice', async (c) => {
    const { storeId, operateType, sceneId } = await needs<typeof api.getOperateDevice>(c, 'storeId', 'operateType')
    const { login } = c.var
    checkStore(login, storeId)
    // For single switches, id is the switch's own id and sourceId names its gateway. For a scene,
    // below, the switch's id is in sourceId instead.
    if (operateType === 1)
      return ok<typeof api.getOperateDevice>(
        switchesIn(login).map(({ id, name }) => ({ id, sourceId: `gateway-${id}`, name })),
      )
    if (operateType !== 2 || !sceneId) wrongCall('operateType 2 needs a sceneId, and there is no other')
    const scene = sceneOf(login, sceneId)
    // These ids are only positions within the scene: the third device of scene 16 gets 16002. To
    // turn the switch, the app has to take sourceId.
    return ok<typeof api.getOperateDevice>(
      switchesOf(club.power, scene).map(({ id, name }, n) => ({ id: scene.id * 1000 + n, sourceId: id, name })),
    )
  })
  side.post('/staff/switch/operateSwitchs', async (c) => {
    const { switchIds, type } = await needs<typeof api.operateSwitchs>(c, 'switchIds', 'type')
    // Compared strictly, so "1" as text is refused. After this check, anything but 1 can only be
    // 2, which is why type === 1 is enough below.
    if (type !== 1 && type !== 2) wrongCall('type is 1 or 2')
    const { storeId, person } = c.var.login
    operate(powerNow(club), storeId, switchIds, type === 1, person.fullName)
    return ok()
  })
  side.post('/staff/switch/getGroupDeviceList', async (c) => {
    const { storeId, keyWord } = await needs<typeof api.getGroupDeviceList>(c, 'storeId', 'keyWord')
    checkStore(c.var.login, storeId)
    const groups = new Map<string, { id: number; name: string }[]>()
    // Groups appear in the order of their first matching switch, and a group without a match is
    // left out. An empty keyWord matches every name.
    for (const { id, name, group } of switchesIn(c.var.login))
      if (name.includes(keyWord)) groups.set(group, [...(groups.get(group) ?? []), { id, name }])
    return ok<typeof api.getGroupDeviceList>(
      [...groups].map(([groupName, deviceList]): api.DeviceGroup => ({ groupName, deviceList })),
    )
  })
  side.post('/staff/switch/getSwitchlist', async (c) => {
    const { keyWord, status } = await needs<typeof api.getSwitchlist>(c, 'keyWord')
    // Without this check, the filter below would take any other status for off, since it only asks
    // whether status is 1.
    if (status !== undefined && status !== 0 && status !== 1) wrongCall('status is 0, 1 or left out')
    const found = switchesIn(c.var.login).filter(
      ({ name, isOn }) => name.includes(keyWord) && (status === undefined || isOn === (status === 1)),
    )
    return ok<typeof api.getSwitchlist>(found.map(rowOf))
  })
  side.post('/staff/switch/getSwitchLoglist', async (c) => {
    const sent = await needs<typeof api.getSwitchLoglist>(c, ...(['page', 'limit', 'startTime', 'endTime'] as const))
    const isDay = (text: string) => /^\d{4}-\d\d-\d\d$/.test(text)
    if (!isDay(sent.startTime) || !isDay(sent.endTime)) wrongCall('startTime and endTime are days')
    // Times are compared as text. "2026-03-01 18:20:00" sorts after "2026-03-01", so the first day
    // is included as it is; for the last day the time must be cut off, or that day's entries would
    // all drop out.
    const rows = powerNow(club).log.filter(
      ({ storeId, operateTime }) =>
        storeId === c.var.login.storeId && operateTime >= sent.startTime && operateTime.slice(0, 10) <= sent.endTime,
    )
    return ok<typeof api.getSwitchLoglist>(paged(rows, sent.page, sent.limit))
  })

  // Returns a scene without its id: addScene gives it a new one, and updateScene keeps the old
  // one.
  function sceneFrom(login: Login, body: api.SceneBody): Omit<ClubScene, 'id'> {
    checkStore(login, body.storeId)
    const { name, executeType, deviceType, deviceIds, type, weekStr, timeStr } = body
    if (!name || !deviceIds.length || deviceType !== 1) wrongCall('a scene has a name, devices and the deviceType 1')
    // "1,2,5" with "22:45" is a timer; "1,8" and "24:00" are not. A field that is left out fails
    // the pattern too.
    const hasTimer = /^[1-7](,[1-7])*$/.test(weekStr ?? '') && /^([01]\d|2[0-3]):[0-5]\d$/.test(timeStr ?? '')
    // A timer scene (type 2) needs both fields and a manual one (type 1) must have neither; even
    // null is refused there. Any other type comes out false.
    const isWhole = type === 2 ? hasTimer : type === 1 && weekStr === undefined && timeStr === undefined
    if (!isWhole) wrongCall('weekStr and timeStr belong to a timer, and to nothing else')
    const known = switchesIn(login)
    const switchIds = deviceIds.map(Number)
    // Ids may arrive as texts and are compared as numbers. One unknown id refuses the whole scene,
    // so none is saved in part.
    if (!switchIds.every((id) => known.some((one) => one.id === id))) wrongCall('no such device in this store')
    // The timer is named even when it is undefined: updateScene copies these fields over the old
    // scene, and a missing key would leave the old timer running when a scene becomes manual.
    return {
      storeId: login.storeId,
      name,
      turnsOn: executeType === 1,
      switchIds,
      timer: type === 2 ? { days: weekStr!, time: timeStr! } : undefined,
    }
  }
  const sceneFields = ['storeId', 'name', 'executeType', 'deviceType', 'deviceIds', 'type'] as const
  side.post('/staff/switch/addScene', async (c) => {
    const body = await needs<typeof api.addScene>(c, ...sceneFields)
    if (body.id !== null) wrongCall('a new scene has the id null')
    const { scenes } = powerNow(club)
    // The id is drawn from the scenes of all stores, not just this one's. If sceneFrom refuses the
    // body, push is not reached and the list stays as it was.
    scenes.push({ id: nextId(scenes), ...sceneFrom(c.var.login, body) })
    return ok()
  })
  side.post('/staff/switch/updateScene', async (c) => {
    const body = await needs<typeof api.updateScene>(c, 'id', ...sceneFields)
    // Changes the scene in place, so it keeps its id and its position in the list. Both the scene
    // and the body are checked before the first field is copied.
    Object.assign(sceneOf(c.var.login, body.id), sceneFrom(c.var.login, body))
    return ok()
  })
  side.get('/staff/switch/sceneDetail/:id', (c) => {
    const { id } = needsQuery<typeof api.sceneDetail>(c, 'id')
    if (id !== c.req.param('id')) wrongCall('the id travels in the path and in the query')
    const scene = sceneOf(c.var.login, id)
    return ok<typeof api.sceneDetail>({
      id: scene.id,
      name: scene.name,
      type: scene.timer ? 2 : 1,
      executeType: codeOf(scene.turnsOn),
      deviceType: 1,
      // this endpoint sends ids as texts
      deviceList: switchesOf(club.power, scene).map((one) => ({ id: String(one.id), name: one.name })),
      weekStr: scene.timer?.days ?? null,
      timeStr: scene.timer?.time ?? null,
    })
  })
  side.post('/staff/switch/deleteScene', async (c) => {
    const { id } = await needs<typeof api.deleteScene>(c, 'id')
    const scene = sceneOf(c.var.login, id)
    // Removes the very object that sceneOf found, so a scene of another store has already been
    // refused at this point.
    club.power.scenes = club.power.scenes.filter((one) => one !== scene)
    return ok()
  })
}
