import { ref } from 'vue'
import { usePage } from '@/platform/pages'

/** The kinds within a tab. Choosing one, even the same again, loads it anew from the top. */
export function useKinds() {
  const page = usePage()
  const chosen = ref(0)
  const choices = ref(0)
  function choose(kind: number) {
    chosen.value = kind
    choices.value++
    page.scrollTo(0)
  }
  return { chosen, choices, choose }
}
