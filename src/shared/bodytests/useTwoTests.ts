import { computed, ref, type Ref } from 'vue'
import type { BodyTest } from '@/api/bodyTests'
import { usePage } from '@/platform/pages'
import type { Check } from '@/shared/composables/firstProblem'

/** A body test with the texts that lists and posters show. */
export interface ListedTest extends BodyTest {
  time: string
  weight: string
  fat: string
  bmi: string
  skeletalMuscle: string
}

/** The two tests on the comparison poster, `before` being the earlier one. */
export type Comparison = Record<'before' | 'after', ListedTest & { isSelect: true }>
declare module '@/platform/storage' {
  interface HandedOn {
    PhysicalShare_Data: Comparison
  }
}

const oneDecimal = (figure: unknown) => Number(figure || 0).toFixed(1)

export const listedTest = (test: BodyTest): ListedTest => ({
  ...test,
  time: test.recordTime,
  weight: oneDecimal(test.weight),
  fat: oneDecimal(test.fat),
  bmi: oneDecimal(test.bmi),
  skeletalMuscle: oneDecimal(test.skeletalMuscle),
})

/** Lets two of the listed tests be ticked, to compare them. */
export function useTwoTests(tests: () => ListedTest[], compare: (two: Comparison) => unknown) {
  const page = usePage()
  const isChoosing = ref(false)
  const chosen: Ref<BodyTest['id'][]> = ref([])

  function toggle({ id }: BodyTest) {
    if (chosen.value.includes(id)) chosen.value = chosen.value.filter((one) => one !== id)
    else if (chosen.value.length === 2) page.toast('最多只能选两组数据！')
    else chosen.value = [...chosen.value, id]
  }

  /** The two chosen tests by time. If their times are the same, the first one in the list is the earlier one. */
  function pair(): Comparison {
    const [before, after] = tests()
      .filter(({ id }) => chosen.value.includes(id))
      .map((test) => ({ ...test, isSelect: true as const }))
      .sort((a, b) => (a.recordTime ?? '').localeCompare(b.recordTime ?? ''))
    return { before, after }
  }

  /** The text of the button below the list. */
  const nextStep = computed(() => {
    if (!isChoosing.value) return '制作对比图'
    return ['请选择两组数据', '请再选择一组数据', '生成对比数据'][chosen.value.length]
  })
  const checks = computed((): Check[] => [
    [!isChoosing.value && tests().length < 2, '至少需要录入两组体测数据'],
    [isChoosing.value && chosen.value.length < 2, nextStep.value],
  ])
  function goOn() {
    if (isChoosing.value) compare(pair())
    else isChoosing.value = true
  }

  return { isChoosing, chosen, toggle, nextStep, checks, goOn }
}
