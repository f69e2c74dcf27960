/*
 * Lets coaches list, add, change, move and delete training templates and the folders that hold
 * them, and publish a folder as a system folder. The data is club.templateFolders, and each
 * template lives inside the list of its folder, so a move takes it out of one array and puts it
 * into another. Rights are checked by folderOf and templateOf, which get true as last argument
 * where the found row is about to change. Forms for a template pass through read before they are
 * stored.
 */
import type * as api from '@/api/trainingTemplates'
import type { Endpoints } from '../club'
import { needs, ok, paged, wrongCall } from '../shared/answers'
import { nextId } from '../shared/rows'
import {
  canManageSystem,
  checkMovements,
  folderOf,
  type TemplateFolder,
  templateOf,
  type TrainingTemplate,
} from './trainingTemplates'

const path = '/staff/trainingTemplate'

export const behindLogin: Endpoints = (side, club) => {
  // Template ids are counted over all folders, because templateOf looks a template up by its id
  // alone.
  const all = () => club.templateFolders.flatMap(({ templates }) => templates)
  // Changes the array in place. The row has to be the very object in the list: for a copy indexOf
  // gives -1, and splice would then take out the last row.
  const remove = <Row>(rows: Row[], row: Row) => void rows.splice(rows.indexOf(row), 1)

  side.post(`${path}/trainingTemplateGroupList`, async (c) => {
    const { page, limit } = await needs<typeof api.trainingTemplateGroupList>(c, 'page', 'limit')
    const { person } = c.var.login
    // The default lets system folders through: they have no sysUserId, so they are compared as if
    // they were the person's own.
    const rows = club.templateFolders
      .filter(({ sysUserId = person.id }) => sysUserId === person.id)
      .map(({ id, name, sysUserId, templates }) => ({
        id,
        name,
        type: sysUserId ? 2 : 1,
        trainingTemplateList: templates.map(({ id, name, movementList }) => ({
          id,
          name,
          trainingTemplateLogMapList: [{ trainingTemplateLogMovementsList: movementList }],
        })),
      }))
    return ok<typeof api.trainingTemplateGroupList>(null, {
      page: paged(rows, page, limit),
      canManageSystemTemplate: canManageSystem(person),
    })
  })

  side.post(`${path}/addTrainingTemplateGroup`, async (c) => {
    const { name } = await needs<typeof api.addTrainingTemplateGroup>(c, 'name')
    // The new folder belongs to the person signed in. On these routes a system folder, which has
    // no sysUserId, comes about by publishing.
    const folder = { id: nextId(club.templateFolders), name, sysUserId: c.var.login.person.id, templates: [] }
    club.templateFolders.push(folder)
    return ok<typeof api.addTrainingTemplateGroup>(folder.id)
  })

  side.post(`${path}/updateTrainingTemplateGroup`, async (c) => {
    const { id, name } = await needs<typeof api.updateTrainingTemplateGroup>(c, 'id', 'name')
    folderOf(club, c.var.login.person, id, true).name = name
    return ok()
  })

  side.post(`${path}/delTrainingTemplateGroup`, async (c) => {
    const { id } = await needs<typeof api.delTrainingTemplateGroup>(c, 'id')
    remove(club.templateFolders, folderOf(club, c.var.login.person, id, true))
    return ok()
  })

  side.post(`${path}/publishSystemTemplateGroup`, async (c) => {
    const { groupId, overwrite } = await needs<typeof api.publishSystemTemplateGroup>(c, 'groupId', 'overwrite')
    const { person } = c.var.login
    // Seeing the folder is enough here, as publishing copies its templates and does not change the
    // source folder as such.
    const { name, templates } = folderOf(club, person, groupId)
    if (!canManageSystem(person)) wrongCall('only who manages the system templates may publish')
    // The system folder to update is found by its name, since a published folder keeps no link to
    // the one it came from.
    const known = club.templateFolders.find((one) => !one.sysUserId && one.name === name)
    // Nothing has been changed yet at this point, so the same call can be repeated with overwrite
    // set.
    if (known && !overwrite)
      return ok<typeof api.publishSystemTemplateGroup>(null, {
        needConfirmOverwrite: true,
        message: `系统模板中已有“${name}”，是否覆盖更新？`,
      })
    // Read once before copying, because the copies are not in a folder yet and would not be
    // counted. With 3010 as first, three copies get 3010, 3011 and 3012. Templates about to be
    // replaced still count, so their ids are not given out again here.
    const first = nextId(all())
    // The deep copy keeps later changes to the coach's movements from showing up in the system
    // template.
    const copies = templates.map((template, n) => ({ ...structuredClone(template), id: first + n }))
    // An existing system folder keeps its id and its place in the list; only its templates are
    // exchanged.
    if (known) known.templates = copies
    else club.templateFolders.push({ id: nextId(club.templateFolders), name, templates: copies })
    return ok<typeof api.publishSystemTemplateGroup>(null, { needConfirmOverwrite: false })
  })

  side.post(`${path}/selectTrainingTemplate`, async (c) => {
    const { id } = await needs<typeof api.selectTrainingTemplate>(c, 'id')
    const { folder, template } = templateOf(club, c.var.login.person, id)
    const { name, log, stageList, movementList } = template
    return ok<typeof api.selectTrainingTemplate>({
      name,
      trainingGroupId: folder.id,
      trainingTemplateLogList: [{ ...log, stageList, movementList }],
    })
  })

  // Checks a form and picks the four fields to store. The id and the folder id of the request are
  // left out, so spreading or assigning the result cannot overwrite a template's own id.
  const read = ({ name, trainingTemplateLog: log, stageList, movementList }: api.Template) => {
    if (!name.trim()) wrongCall('a template needs a name')
    checkMovements(movementList, stageList)
    return { name, log, stageList, movementList }
  }
  const fields = ['name', 'trainingTemplateLog', 'stageList', 'movementList'] as const

  side.post(`${path}/addTrainingTemplate`, async (c) => {
    const sent = await needs<typeof api.addTrainingTemplate>(c, ...fields, 'trainingGroupId')
    const folder = folderOf(club, c.var.login.person, sent.trainingGroupId, true)
    const template = { id: nextId(all()), ...read(sent) }
    folder.templates.push(template)
    return ok<typeof api.addTrainingTemplate>(template.id)
  })

  // Returns early for the same folder, so that the template keeps its place; in another folder it
  // goes to the end.
  const put = (template: TrainingTemplate, from: TemplateFolder, to: TemplateFolder) => {
    if (from === to) return
    remove(from.templates, template)
    to.templates.push(template)
  }

  side.post(`${path}/updateTrainingTemplate`, async (c) => {
    const sent = await needs<typeof api.updateTrainingTemplate>(c, ...fields, 'id')
    const { person } = c.var.login
    const { folder, template } = templateOf(club, person, sent.id, true)
    // read runs before anything is assigned, so a form that it turns down leaves the template as
    // it was. Assigning into the stored object also keeps it the one that put can find in its
    // folder.
    Object.assign(template, read(sent))
    // Without a folder id in the form the template stays where it is.
    put(template, folder, folderOf(club, person, sent.trainingGroupId ?? folder.id, true))
    return ok<typeof api.updateTrainingTemplate>(null)
  })

  side.post(`${path}/delTrainingTemplate`, async (c) => {
    const { id } = await needs<typeof api.delTrainingTemplate>(c, 'id')
    const { folder, template } = templateOf(club, c.var.login.person, id, true)
    remove(folder.templates, template)
    return ok()
  })

  side.post(`${path}/moveTrainingTemplate`, async (c) => {
    const moves = await needs<typeof api.moveTrainingTemplate>(c)
    // The body is the list itself, not an object with a list in it, so needs has no field names to
    // ask for.
    if (!Array.isArray(moves) || !moves.length) wrongCall('no bare list of moves')
    const { person } = c.var.login
    for (const { id, trainingGroupId } of moves) {
      // Looked up anew for each move, so a template that is named twice is taken from where the
      // earlier move has put it.
      const { folder, template } = templateOf(club, person, id, true)
      put(template, folder, folderOf(club, person, trainingGroupId, true))
    }
    return ok()
  })

  side.post('/staff/StaffController/getIsTrainingLog', (c) =>
    ok<typeof api.getIsTrainingLog>(c.var.login.person.templateFlag),
  )

  side.post('/staff/StaffController/setIsTrainingLog', async (c) => {
    const { val } = await needs<typeof api.setIsTrainingLog>(c, 'val')
    // Compared strictly: the text '1' is turned away, and the flag stays a number.
    if (val !== 0 && val !== 1) wrongCall('val is neither 0 nor 1')
    c.var.login.person.templateFlag = val
    return ok()
  })
}
