import { ref } from 'vue'
import { usePage } from '@/platform/pages'

/** The kinds within a tab of the profile. Choosing one loads it anew from the top, even if it is the same. */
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
