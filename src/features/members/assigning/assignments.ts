import { distributionFcoach, distributionFsale } from '@/api/assignments'

declare module '@/platform/events' {
  interface Events {
    /** These members have been given to a salesperson or a coach. */
    assignMemberPeople: string[]
  }
}

/** Members can be given to a salesperson or to a coach. `followedBy` filters a list by the one who looks after them. */
export const assignments = [
  {
    type: '1',
    text: '分配会籍',
    permission: 'staffApp:assignMembership',
    title: '选择会籍',
    nobody: '请选择分配会籍',
    send: distributionFsale,
    followedBy: 'membershipUserId',
  },
  {
    type: '2',
    text: '分配教练',
    permission: 'staffApp:assignCoaches',
    title: '选择教练',
    nobody: '请选择分配教练',
    send: distributionFcoach,
    followedBy: 'coachUserId',
  },
] as const
