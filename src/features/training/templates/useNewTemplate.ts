import { addTrainingTemplate, type Template, updateTrainingTemplate } from '@/api/trainingTemplates'
import { useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import { foldersNow, templatesIn } from './folders'

/**
 * Adds a template and returns its id as `info`. After a lost answer it is not added a second time. `source` is the log or
 * the template that it is made from: another one's may bear the same title.
 */
export function useNewTemplate(source = '') {
  const once = useOnce()
  return (template: Template) =>
    once({
      deed: ['newTemplate', template.trainingGroupId, template.name, source],
      content: template,
      mark: async () => ({
        name: template.name,
        folderId: template.trainingGroupId,
        before: (await foldersNow()).flatMap(templatesIn).map(({ id }) => id),
      }),
      send: () => addTrainingTemplate(template),
      async find({ name, folderId, before }) {
        const folder = (await foldersNow()).find(({ id }) => isSame(id, folderId))
        const made = folder && templatesIn(folder).find((one) => one.name === name && !before.includes(one.id))
        return made && { info: made.id }
      },
      change: async ({ info: id }) => ({ ...(await updateTrainingTemplate({ id, ...template })), info: id }),
    })
}
