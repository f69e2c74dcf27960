import { distributionFcoach, distributionFsale } from '@/api/assignments'

declare module '@/platform/events' {
  interface Events {
    /** Members were given to somebody. */
    assignMemberPeople: undefined
  }
}

/** To whom members can be handed: a salesperson or a coach. `followedBy` narrows a list to the members of one. */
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
