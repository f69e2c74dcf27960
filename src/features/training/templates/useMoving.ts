import { ref } from 'vue'
import type { TemplateFolder } from '@/api/trainingTemplates'
import type { Id } from '@/api/types'
import { templatesIn } from './folders'

/** The templates that are being moved from one of the coach's folders to another, in the order of choosing. */
export function useMoving() {
  const from = ref<Id>()
  const chosen = ref<Id[]>([])

  function start(folder?: TemplateFolder) {
    from.value = folder?.id
    chosen.value = []
  }

  return {
    from,
    chosen,
    start,
    stop: () => start(),
    tick({ id }: { id: Id }) {
      const rest = chosen.value.filter((one) => one !== id)
      chosen.value = rest.length < chosen.value.length ? rest : [...rest, id]
    },
    tickAll(folder: TemplateFolder) {
      const all = templatesIn(folder).map(({ id }) => id)
      chosen.value = chosen.value.length === all.length ? [] : all
    },
  }
}
