import { expect, test } from 'vitest'
import { splitWords } from './words'

test.each([
  ['按商品类型', '按商品|类型'],
  ['一对一私教', '一对一|私教'],
  ['会员不存在或已被删除', '会员|不存在|或已被删除'],
  ['签订码已生成，请会员扫码', '签订码|已生成，请会员扫码'],
  ['剩余3节（365天）', '剩余3节（365天）'],
])('%s is read word by word, no character alone', (text, words) => {
  expect(splitWords(text)?.join('|')).toBe(words)
})
