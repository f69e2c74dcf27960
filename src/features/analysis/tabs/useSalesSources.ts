import { computed, ref } from 'vue'
import type { SalesSource } from '@/api/analysis'
import type { ApiResponse } from '@/api/request'
import { amountColumn, type SplitColumn, useSplit } from '../frame/useSplit'

/** The back end's codes for the ways to divide sales. */
const AMOUNT = 1
const PEOPLE = 2
const DEAL = 3
const GOODS = 4

const texts: Record<number, string> = {
  [AMOUNT]: '按交易金额',
  [PEOPLE]: '按交易人数',
  [DEAL]: '按成交方式',
  [GOODS]: '按商品名称',
}
const waysOf = (...codes: number[]) => codes.map((value) => ({ value, text: texts[value] }))
export const cardWays = waysOf(AMOUNT, PEOPLE, GOODS)
export const courseWays = waysOf(AMOUNT, PEOPLE, DEAL, GOODS)

/** How the sales of cards or courses divide: by the buyers' sources, or another of the given ways. */
export function useSalesSources(
  ways: ReturnType<typeof waysOf>,
  load: (sourceType: number) => Promise<ApiResponse<SalesSource[]>>,
) {
  const chosen = ref(AMOUNT)
  const list = useSplit(() => load(chosen.value))

  const columns = computed((): SplitColumn<SalesSource>[] => [
    { title: chosen.value === GOODS ? '商品名称' : '来源渠道', text: ({ sourceName }) => sourceName },
    chosen.value === PEOPLE ? { title: '数量', text: ({ num }) => num } : amountColumn('业绩'),
  ])

  return {
    ways,
    chosen,
    list,
    columns,
    choose(way: number) {
      chosen.value = way
      return list.clearAndLoad()
    },
  }
}
export type Sources = ReturnType<typeof useSalesSources>
