const shapes = {
  woman: [
    '沙漏型身材',
    '沙漏型身材',
    '沙漏型身材',
    '苹果型身材',
    '匀称型身材',
    '匀称型身材',
    '',
    '',
    '香蕉型身材',
    '香蕉型身材',
  ],
  man: [
    '三角形身材',
    '三角形身材',
    '三角形身材',
    '三角形身材',
    '匀称型身材',
    '匀称型身材',
    '',
    '',
    '矩形身材',
    '矩形身材',
  ],
}

/** The shape of a body by the member's sex and the test's body type, counted from 1. */
export const shapeOf = (isWoman: boolean, type: unknown) =>
  isWoman ? shapes.woman[Number(type) - 1] || '苹果型身材' : shapes.man[Number(type) - 1] || '椭圆形身材'
