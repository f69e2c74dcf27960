import { addTrainingTemplate, type Template, updateTrainingTemplate } from '@/api/trainingTemplates'
import { useOnce } from '@/shared/composables/useOnce'
import { isSame } from '@/shared/lib/isSame'
import { foldersNow, templatesIn } from './folders'

/** Adds a template, which is not there twice when an answer is lost; `info` is its id. */
export function useNewTemplate() {
  const once = useOnce()
  return (template: Template) =>
    once({
      content: template,
      known: async () => new Set((await foldersNow()).flatMap(templatesIn).map(({ id }) => id)),
      send: () => addTrainingTemplate(template),
      async find(known) {
        const folder = (await foldersNow()).find(({ id }) => isSame(id, template.trainingGroupId))
        const made = folder && templatesIn(folder).find(({ id, name }) => name === template.name && !known.has(id))
        return made && { info: made.id }
      },
      change: async ({ info: id }) => ({ ...(await updateTrainingTemplate({ id, ...template })), info: id }),
    })
}
