import type { Figure } from '@/api/types'
import { isSame } from '@/shared/lib/isSame'
import { type CodeTable, type Label, labelOf } from '@/shared/lib/labelOf'

/** What a member is to the store: `memberType` or `mType` in his record. Lists are asked for by other codes. */
export const memberStatus: CodeTable = {
  1: { text: '潜在会员', tone: 'green' },
  2: { text: '正式会员' },
  3: { text: '过期会员', tone: 'grey' },
}

export const WOMAN = 0
export const MAN = 1
export const sexes = [
  { value: MAN, text: '男' },
  { value: WOMAN, text: '女' },
] as const

/** "-" if it is not known. */
export const sexText = (sex: unknown) => sexes.find(({ value }) => isSame(value, sex))?.text ?? '-'

export const cardStatus: CodeTable = {
  0: { text: '待开卡', tone: 'greenOnGrey' },
  1: { text: '正在使用', tone: 'green' },
  2: { text: '临时停卡', tone: 'red' },
  3: { text: '已过期', tone: 'grey' },
  4: { text: '已退卡', tone: 'red' },
  5: { text: '已转卡', tone: 'red' },
  6: { text: '已升卡', tone: 'red' },
  7: { text: '已耗尽', tone: 'red' },
}

/** `cardType` of a card whose visits are not counted. */
const TIME_CARD = 1
export const cardTypes: CodeTable = { 1: { text: '时间卡' }, 2: { text: '次数卡' } }
export const visitsLeft = ({ cardType, numTimes }: { cardType: number; numTimes: Figure }) =>
  isSame(cardType, TIME_CARD) ? '不限' : numTimes || 0

export const courseStatus: CodeTable = {
  0: { text: '待开课', tone: 'greenOnGrey' },
  1: { text: '正在使用', tone: 'green' },
  2: { text: '临时停课', tone: 'red' },
  3: { text: '已过期', tone: 'grey' },
  4: { text: '已退课', tone: 'red' },
  5: { text: '已转课', tone: 'red' },
  6: { text: '已升课' },
  7: { text: '已耗尽', tone: 'red' },
}

export const giftCardStatus: CodeTable = {
  0: { text: '待赠送', tone: 'grey' },
  1: { text: '赠送中', tone: 'green' },
  2: { text: '已赠送', tone: 'green' },
  3: { text: '已使用', tone: 'greenOnGrey' },
  4: { text: '已过期', tone: 'red' },
}
export const giftCardOpening = (openType?: number | string) =>
  isSame(openType, 1) ? '领取后自动激活' : '领取后手动激活'

export const couponStatus: CodeTable = { 0: { text: '未使用', tone: 'grey' }, 1: { text: '已使用', tone: 'red' } }

const directions: CodeTable = { 1: { text: '入场' }, 2: { text: '出场' } }
/** Whether a member came in or went out. */
export const directionOf = (code: number) => labelOf(directions, code, '--').text
export const directionLabel = (code: number): Label => ({
  text: `已${directionOf(code)}`,
  tone: isSame(code, 1) ? 'green' : 'grey',
})

/** Codes of a sold line's `orderStatus`. Orders for collecting money have others. */
export const orderLineStatus: CodeTable = {
  1: { text: '已创建' },
  2: { text: '已完成', tone: 'green' },
  3: { text: '已取消' },
  4: { text: '已退款', tone: 'red' },
  5: { text: '已付定金' },
}
