import { shallowRef } from 'vue'
import type { Id } from '@/api/types'
import { listen } from '@/platform/events'
import { open } from '@/platform/pages'
import { isSame } from '@/shared/lib/isSame'

declare module '@/platform/events' {
  interface Events {
    /** Who stood in the row that has just opened a member's page. */
    MemberFace: HandedFace & { id: Id }
  }
}
export interface HandedFace {
  name?: string
  picture?: string
}

/** The fields that lists have for a member's name and picture; each list spells them its own way. */
export interface ListedFace {
  faceUrl?: string | null
  headImage?: string | null
  headImg?: string | null
  fullName?: string | null
  username?: string | null
  nickName?: string | null
}
export const faceOf = (member: ListedFace): HandedFace => ({
  name: member.fullName || member.username || member.nickName || undefined,
  picture: member.faceUrl || member.headImage || member.headImg || undefined,
})

/** Opens a member's page from a row, whose name and picture stand there until the club's answer has come. */
export const openMember = (id: Id, member: ListedFace) =>
  open('/pages/member/memberList/memberDetail', { id }, ['MemberFace', { id, ...faceOf(member) }])

/** What the row that opened the member's page has shown; nothing after a reload, and for a link. */
export function useHandedFace(id: Id) {
  const face = shallowRef<HandedFace>()
  // the pages of other members may lie below
  listen('MemberFace', (handed) => {
    if (isSame(handed.id, id)) face.value = handed
  })
  return face
}
