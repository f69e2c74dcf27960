/*
 * Puts copied texts through `copiedNumber` for several kinds of fields. A row without a third
 * value expects undefined, which means that the text does not stand for one number there.
 */
import { expect, it } from 'vitest'
import { copiedNumber } from './takeCopied'

/**
 * The attributes choose the rules: a `maxlength` of 11 picks a mobile number out of several, 18 an
 * ID card's. The voucher has no `maxlength`, so a plain number is not taken out of its text.
 */
const fields = {
  phone: { type: 'tel' },
  digits: { inputmode: 'numeric', maxlength: '11' },
  amount: { inputmode: 'decimal', maxlength: '8' },
  sms: { inputmode: 'numeric', autocomplete: 'one-time-code' },
  card: { maxlength: '18' },
  name: { maxlength: '11' },
  voucher: { inputmode: 'numeric' },
}

// "第8组 138 1234 5678" holds two numbers, and the mobile one fits the name's length of 11, but the
// words left over show that it is not alone, so the text stays. The ID card's number beside a name
// and a phone is taken, because its 18 signs equal the field's length.
it.each<[keyof typeof fields, string, string?]>([
  ['digits', '\u202d+86 138 1234 5678\u202c', '13812345678'],
  ['digits', '（+86）138-1234-5678', '13812345678'],
  ['phone', '张三：86 13812345678。', '13812345678'],
  ['digits', '紧急联系人1：138 1234 5678', '13812345678'],
  ['digits', '紧急联系人1，138-1234-5678', '13812345678'],
  ['digits', '138 1234 5678 / 139 2000 0138'],
  ['phone', '１３８ １２３４ ５６７８', '13812345678'],
  ['phone', '138 1234 5678 / 139 2000 0138'],
  ['voucher', '8613812345678'],
  ['voucher', '券码 MT12345678'],
  ['name', '138 1234 5678', '13812345678'],
  ['name', '张三 138 1234 5678'],
  ['name', '第8组'],
  ['name', '第8组 138 1234 5678'],
  ['card', '330106 19900307 775X', '33010619900307775X'],
  ['card', '身份证号：330106-19900307-775x', '33010619900307775x'],
  ['card', '张雅宁 330106199003077751 13812345678', '330106199003077751'],
  ['card', '13812345678，139 2000 0138'],
  ['card', '港澳证 H12345678'],
  ['amount', '合计：12,980元', '12980'],
  ['amount', 'RMB 12,980.00', '12980.00'],
  ['amount', '.5', '.5'],
  ['amount', '¥2,980（原价3,980）'],
  ['amount', '1380 1680 198'],
  ['sms', '246 810', '246810'],
  ['sms', '【Tessaro】验证码：246810，请勿告诉他人', '246810'],
])('a field for a %s takes a copied %j as %j', (kind, copied, number) => {
  const field = document.createElement('input')
  // Set as attributes, since `copiedNumber` looks for them with selectors.
  for (const [name, value] of Object.entries(fields[kind])) field.setAttribute(name, value)
  expect(copiedNumber(field, copied)).toBe(number)
  // Safari asks once more about what was put in its place
  if (number) expect(copiedNumber(field, number)).toBe(number)
})
