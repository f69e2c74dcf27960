const digits = ['', '一', '二', '三', '四', '五', '六', '七', '八', '九']

/** "第二十一节"; from the hundredth lesson on with digits. */
export function lessonNumber(n: number) {
  const tens = Math.floor(n / 10)
  const number = n > 99 ? n : `${tens > 1 ? digits[tens] : ''}${tens ? '十' : ''}${digits[n % 10]}`
  return `第${number}节`
}
