import { memberMoreInfo, type MemberProfile } from '@/api/memberProfile'
import { infoOf } from '@/api/request'
import type { Id } from '@/api/types'
import { NoAnswer } from '@/platform/http'
import { dayOf } from '@/shared/lib/dates'

/** A member's record as the club has it now, to be sent back whole: what it lacks is an empty text there. */
export async function memberRecord(memberId: Id): Promise<MemberProfile> {
  const record = await infoOf(memberMoreInfo({ memberId }))
  // saving an empty record would wipe out what the club has
  if (!record?.id) throw new NoAnswer()
  return {
    ...record,
    birthday: dayOf(record.birthday),
    height: record.height ?? '',
    weight: record.weight ?? '',
    idCard: record.idCard ?? '',
    urgentName: record.urgentName ?? '',
    urgentMobile: record.urgentMobile ?? '',
  }
}
