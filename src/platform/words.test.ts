import { expect, test } from 'vitest'
import { splitWords } from './words'

test.each([
  ['按商品类型', '按商品|类型'],
  ['一对一私教', '一对一|私教'],
  ['会员不存在或已被删除', '会员|不存在|或已被删除'],
  ['签订码已生成，请会员扫码', '签订码|已生成，请会员扫码'],
  ['剩余100分钟', '剩余|100分钟'],
  ['私教课只剩 3 节，请跟进续课', '私教课|只剩 [3 节]，请跟进续课'],
  ['体态改善（12）', '体态|改[善（12）]'],
  ['请选择要转让的卡/课', '请选择|要转让的[卡/课]'],
  ['2027-01-01 08:00开始', '[2027-01-01] [08:00]开始'],
])('%s is read word by word, no character and no count alone', (text, words) => {
  const pieces = splitWords(text).map(
    ({ text, isWord, isWhole }) => (isWord ? '|' : '') + (isWhole ? `[${text}]` : text),
  )
  expect(pieces.join('')).toBe(words)
})
