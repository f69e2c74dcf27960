import { clockTime } from '@/shared/lib/dates'

interface Lesson {
  startTime?: string
  endTime?: string
}
/** "2026-03-01 18:30-19:30" */
export const lessonTime = ({ startTime, endTime }: Lesson) =>
  startTime ? `${startTime.slice(0, 16)}-${clockTime(endTime)}` : '--'

interface Booked {
  /** Booked for the member's child, who has a name and a face of its own. */
  isTrumpet?: unknown
  isTrumpetName?: string
  isTrumpetFaceUrl?: string
  /** In class data in place of the two others. */
  memberName?: string
  memberFullName?: string
  memberNickName?: string
  memberFaceUrl?: string
  memberHeadImage?: string
}
export const bookedName = (booked: Booked) =>
  (booked.isTrumpet ? booked.isTrumpetName : booked.memberName || booked.memberFullName || booked.memberNickName) ||
  '--'
/** A child without a picture has none: the member's would show somebody else. */
export const bookedPicture = (booked: Booked) =>
  booked.isTrumpet ? booked.isTrumpetFaceUrl : booked.memberFaceUrl || booked.memberHeadImage
