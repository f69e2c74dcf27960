import type { Endpoints } from '../club'
import { homeKinds } from '../members/members'
import { needs, ok, refuse } from '../shared/answers'
import { membersOf } from './login'

export const behindLogin: Endpoints = (side, club) => {
  side.post('/common/getEntrance', async (c) => {
    const { entranceName, storeId } = await needs(c, 'entranceName', 'storeId')
    const store = club.stores.find(({ id }) => id === Number(storeId))
    return ok(store?.entrances[String(entranceName)] ? 1 : 0)
  })

  side.get('/member/MemberController/changePosition/:position', (c) => {
    const { login } = c.var
    const job = login.person.job.find((job) => String(job) === c.req.param('position'))
    if (!job) refuse('您没有该职能')
    login.jobId = job
    return ok()
  })

  side.post('/member/MemberController/memberCountMain', (c) => {
    const seen = membersOf(club, c.var.login)
    return ok(
      Object.fromEntries(
        Object.entries(homeKinds).map(([kind, is]) => [`m${kind}`, seen.filter((member) => is(club, member)).length]),
      ),
    )
  })
}
