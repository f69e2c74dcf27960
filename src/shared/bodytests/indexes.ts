import type { BodyIndex, BodyTest } from '@/api/bodyTests'

/** The indexes of a body test in their order, with the fields of their values and grades, and their units. */
export const BodyIndexArr: {
  name: string
  valKey: BodyIndex | 'bodyAge'
  levelKey?: `${BodyIndex}Grade`
  unit?: string
  hideBottom?: true
}[] = [
  { name: '体脂率', valKey: 'fatRate', levelKey: 'fatRateGrade', unit: '%' },
  { name: 'BMI', valKey: 'bmi', levelKey: 'bmiGrade', unit: '%' },
  { name: '骨骼肌', valKey: 'skeletalMuscle', levelKey: 'skeletalMuscleGrade', unit: 'kg' },
  { name: '脂肪量', valKey: 'fat', levelKey: 'fatGrade', unit: 'kg' },
  { name: '肌肉量', valKey: 'muscle', levelKey: 'muscleGrade', unit: 'kg' },
  { name: '去脂体重', valKey: 'removeFatWeight', levelKey: 'removeFatWeightGrade', unit: 'kg' },
  { name: '身体水分', valKey: 'moisture', levelKey: 'moistureGrade', unit: 'kg' },
  { name: '无机盐', valKey: 'inorganicSalt', levelKey: 'inorganicSaltGrade', unit: 'kg' },
  { name: '蛋白质', valKey: 'protein', levelKey: 'proteinGrade', unit: 'kg' },
  { name: '基础代谢', valKey: 'baseMetabolize', levelKey: 'baseMetabolizeGrade', unit: 'kcal' },
  { name: '内脏脂肪', valKey: 'vfi', levelKey: 'vfiGrade' },
  { name: '身体年龄', valKey: 'bodyAge', unit: '岁', hideBottom: true },
]

export const BodyStatus: Record<number, { name: string; color: string }> = {
  1: { name: '偏低', color: '#66CA6E' },
  2: { name: '标准', color: '#3BBC8F' },
  3: { name: '偏重', color: '#F78A62' },
  4: { name: '超重', color: '#E12626' },
}

/** The back end's numbers for the grades of its assessment begin with this one. */
export const LOWEST_GRADE = 2

/** The body types: four columns of cells with different heights. */
export const SortList = [
  [
    { id: 1, name: '健壮', height: 176 },
    { id: 5, name: '娇健', height: 84 },
    { id: 9, name: '消廋', height: 56 },
  ],
  [
    { id: 2, name: '强壮', height: 176 },
    { id: 6, name: '匀称', height: 84 },
    { id: 10, name: '虚弱', height: 56 },
  ],
  [
    { id: 3, name: '壮硕', height: 84 },
    { id: 7, name: '肥胖', height: 176 },
    { id: 11, name: '虚胖', height: 56 },
  ],
  [
    { id: 4, name: '肥硕', height: 84 },
    { id: 8, name: '严重肥胖', height: 116 },
    { id: 12, name: '严重虚胖', height: 116 },
  ],
]

const gradeOf = new Map([
  ['偏低', 1],
  ['不足', 1],
  ['正常', 2],
  ['一般', 2],
  ['偏高', 3],
  ['充足', 3],
])

/** The colour of a grade, by its text or its number. Unknown grades have none. */
export function statusToColor(grade: unknown): string | undefined {
  const place = typeof grade === 'number' ? grade - LOWEST_GRADE + 1 : gradeOf.get(String(grade))
  return place === undefined ? undefined : BodyStatus[place]?.color
}

export interface IndexRow {
  name: string
  /** As the record has it: a number or its text. */
  value: number | string
  unit: string
  /** Empty for an index without a grade. */
  grade: string
  color?: string
}

/** A test's indexes, ready to be drawn. */
export const indexRows = (test: Partial<BodyTest>): IndexRow[] =>
  BodyIndexArr.map(({ name, valKey, levelKey, unit = '' }) => {
    const grade = (levelKey && test[levelKey]) || ''
    return { name, value: test[valKey] ?? 0, unit, grade, color: statusToColor(grade) }
  })
