import { clockTime } from '@/shared/lib/dates'

interface Lesson {
  startTime?: string
  endTime?: string
}
/** "2026-03-01 18:30-19:30" */
export const lessonTime = ({ startTime, endTime }: Lesson) =>
  startTime ? `${startTime.slice(0, 16)}-${clockTime(endTime)}` : '--'

/** For words that are read elsewhere: the next class often has the same name. */
export const lessonAndTime = (name?: string, startTime?: string) => name && `${name} ${clockTime(startTime)}`

interface Booked {
  /** Set when the class was booked for the member's child. Its name and picture are in the next two fields. */
  isTrumpet?: unknown
  isTrumpetName?: string
  isTrumpetFaceUrl?: string
  /** Only in class data, where it replaces the next two names. */
  memberName?: string
  memberFullName?: string
  memberNickName?: string
  memberFaceUrl?: string
  memberHeadImage?: string
}
export const bookedName = (booked: Booked) =>
  (booked.isTrumpet ? booked.isTrumpetName : booked.memberName || booked.memberFullName || booked.memberNickName) ||
  '--'
/** The picture of whoever comes to the class. For a child without one it stays empty, and is never the member's. */
export const bookedPicture = (booked: Booked) =>
  booked.isTrumpet ? booked.isTrumpetFaceUrl : booked.memberFaceUrl || booked.memberHeadImage
