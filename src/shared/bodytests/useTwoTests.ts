import { computed, ref } from 'vue'
import type { BodyTest } from '@/api/bodyTests'
import { usePage } from '@/platform/pages'
import type { Check } from '@/shared/composables/firstProblem'
import { useTicks } from '@/shared/composables/useTicks'
import { amountOf } from '@/shared/lib/money'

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

const oneDecimal = (figure: unknown) => amountOf(figure).toFixed(1)

export const listedTest = (test: BodyTest): ListedTest => ({
  ...test,
  time: test.recordTime,
  weight: oneDecimal(test.weight),
  fat: oneDecimal(test.fat),
  bmi: oneDecimal(test.bmi),
  skeletalMuscle: oneDecimal(test.skeletalMuscle),
})

/** Lets the listed tests be ticked, and two of them compared. `first` is the one that arrives ticked, if any. */
export function useTwoTests(tests: () => ListedTest[], compare: (two: Comparison) => unknown, first?: string) {
  const page = usePage()
  const isChoosing = ref(false)
  const ticks = useTicks(tests, ({ id }) => id, { first: first ? [first] : [] })
  const { ticked, isTicked } = ticks

  function toggle(test: ListedTest) {
    if (ticked.value.length === 2 && !isTicked(test)) page.toast('最多只能选两组数据！')
    else ticks.tick(test)
  }

  /** The two chosen tests by time. If their times are the same, the first one in the list is the earlier one. */
  function pair(): Comparison {
    const [before, after] = ticked.value
      .map((test) => ({ ...test, isSelect: true as const }))
      .sort((a, b) => (a.recordTime ?? '').localeCompare(b.recordTime ?? ''))
    return { before, after }
  }

  /** The text of the button below the list. */
  const nextStep = computed(() => {
    if (!isChoosing.value) return '制作对比图'
    return ['请选择两组数据', '请再选择一组数据', '生成对比数据'][ticked.value.length]
  })
  const checks = computed((): Check[] => [
    [!isChoosing.value && tests().length < 2, '至少需要录入两组体测数据'],
    [isChoosing.value && ticked.value.length < 2, nextStep.value],
  ])
  function goOn() {
    if (isChoosing.value) compare(pair())
    else isChoosing.value = true
  }

  return { ...ticks, isChoosing, toggle, nextStep, checks, goOn }
}
