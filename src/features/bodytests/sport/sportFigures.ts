/*
 * Lists the totals of a member's training with their names and units.
 */
import type { MemberSport } from '@/api/sport'

/**
 * Leaves the fields that can be totals, without the member's identity and last training time, so a
 * new field of MemberSport is accepted here too.
 */
type Field = Exclude<keyof MemberSport, 'id' | 'name' | 'mobile' | 'headImage' | 'lastSportTime'>
export interface SportFigure {
  field: Field
  name: string
  unit: string
}

/** In the order in which a member's own page shows them. */
export const sportFigures: readonly SportFigure[] = [
  { field: 'inStoreMins', name: '累计在馆', unit: 'min' },
  { field: 'classMins', name: '累计上课', unit: 'min' },
  { field: 'inStoreDays', name: '累计到店', unit: '次' },
  { field: 'classTimes', name: '累计私教', unit: '次' },
  { field: 'maxInStoreDays', name: '最大连续到店', unit: '次' },
  { field: 'runKcal', name: '累计跑步消耗', unit: 'kcal' },
  { field: 'runKm', name: '累计里程', unit: 'km' },
]
