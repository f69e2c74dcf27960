import { computed, reactive, ref } from 'vue'
import type { Share } from '@/api/applications'
import type { SysUser } from '@/api/types'
import type { Check } from '@/shared/composables/firstProblem'
import { useSections } from '@/shared/composables/useSections'
import { sharePrice } from '@/shared/sales/shares'

type Part = Pick<Share, 'check' | 'proportion'>

/** Divides a sale among staff. The list begins with those who have a share, then comes the salesperson of the order. */
export function useShares(given: Share[], saleId: string, orderPrice: number, staff: () => SysUser[]) {
  const keyOf = ({ sysUserId }: Pick<Share, 'sysUserId'>) => String(sysUserId)
  const held = new Map(given.map((share) => [keyOf(share), share]))

  const everybody = computed<(Partial<Share> & Pick<Share, 'sysUserId'>)[]>(() => {
    const listed = new Map(staff().map((person) => [String(person.id), { ...person, sysUserId: person.id }]))
    const take = (key: string) => {
      const person = listed.get(key)
      listed.delete(key)
      return person
    }
    const leading = [...held].map(([key, share]) => ({ ...take(key), ...share }))
    const seller = take(saleId)
    return [...leading, ...(seller ? [seller] : []), ...listed.values()]
  })

  /** The shares by person. They are kept when somebody is dropped, and are back when he is chosen again. */
  const parts = reactive(
    new Map<string, Part>([...held].map(([key, { proportion }]) => [key, { check: true, proportion }])),
  )
  /** Computed once for all rows, of which there may be thousands. */
  const chosenKeys = computed(() => new Set([...parts].filter(([, { check }]) => check).map(([key]) => key)))
  const isChosen = (person: Pick<Share, 'sysUserId'>) => chosenKeys.value.has(keyOf(person))
  const shareOf = (person: Partial<Share> & Pick<Share, 'sysUserId'>): Share => {
    const part = parts.get(keyOf(person))!
    const isSale = keyOf(person) === saleId || undefined
    return { ...person, ...part, price: sharePrice(orderPrice, part.proportion), isSale }
  }
  const chosen = computed(() => everybody.value.filter(isChosen).map(shareOf))

  const { isPlaced, leadTo } = useSections<Pick<Share, 'sysUserId'>>(() => chosen.value, keyOf)
  /** The rows of the chosen ones, also of those who have just been dropped. */
  const shares = computed(() => everybody.value.filter(isPlaced).map(shareOf))

  const keyword = ref('')
  const isFound = ({ nickName, fullName, mobile }: Partial<Share>) =>
    [nickName, fullName, mobile].some((word) => String(word ?? '').includes(keyword.value))
  const others = computed(() =>
    everybody.value.filter((person) => !isPlaced(person) && (isChosen(person) || isFound(person))),
  )

  function toggle(person: Pick<Share, 'sysUserId'>) {
    const part = parts.get(keyOf(person))
    if (part) part.check = !part.check
    else parts.set(keyOf(person), { check: true, proportion: '' })
  }

  const give = (person: Share, percent: string) => void (parts.get(keyOf(person))!.proportion = percent)

  const checks = computed((): Check[] => {
    const percents = chosen.value.map(({ proportion }) => Number(proportion))
    return [
      ...percents.map((percent, place): Check => {
        const row = keyOf(chosen.value[place])
        return [!percent, `请填写第${place + 1}个销售的分摊比例`, row]
      }),
      [percents.reduce((sum, percent) => sum + percent, 0) !== 100, '分摊占比应等于100%'],
    ]
  })

  return { keyword, chosen, shares, others, isChosen, toggle, give, checks, leadTo }
}
