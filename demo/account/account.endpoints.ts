import type { Club, Endpoints } from '../club'
import { needs, ok, refuse } from '../shared/answers'
import { brand } from '../shared/stores'
import { decrypt } from './key'
import { type Login, postOf, signIn, storesOf } from './login'

function staffRecord(club: Club, login: Login) {
  const { id, account, fullName, nickName, mobile, headImg } = login.person
  return {
    id,
    username: account,
    fullName,
    nickName,
    phone: mobile,
    headImage: headImg,
    brandId: brand.id,
    rolesOfStores: storesOf(club, login).map(({ id, name }) => ({ storeId: id, storeName: name })),
  }
}

export const loginAnswer = (club: Club, login: Login) =>
  ok(null, { token: login.token, user: { user: staffRecord(club, login) } })

export const beforeLogin: Endpoints = (side, club) => {
  side.post('/auth/login', async (c) => {
    const sent = await needs<{ username: string; password: string; pushId: string }>(
      c,
      'username',
      'password',
      'pushId',
    )
    const person = club.staff.find(({ account }) => account === sent.username)
    if (!person || decrypt(sent.password) !== person.password) refuse('账号或密码错误')
    return loginAnswer(club, signIn(club, person, sent.pushId))
  })
}

export const behindLogin: Endpoints = (side, club) => {
  side.get('/auth/info', (c) => {
    const { storeId, permissions, dataAuthority } = postOf(c.var.login)
    const storeName = club.stores.find(({ id }) => id === storeId)?.name
    return ok(null, { permissions, dataAuthority, storeId, storeName })
  })

  side.get('/auth/storeList', (c) => ok(storesOf(club, c.var.login).map(({ id, name }) => ({ id, name }))))

  side.get('/auth/change/:id', (c) => {
    const { login } = c.var
    const store = storesOf(club, login).find(({ id }) => String(id) === c.req.param('id'))
    if (!store) refuse('您没有该门店的权限')
    login.storeId = store.id
    return ok(staffRecord(club, login))
  })

  side.delete('/auth/logout', (c) => {
    club.logins.delete(c.var.login.token)
    return ok()
  })

  side.get('/common/getPushDeviceId', (c) => ok(club.pushIds.get(c.var.login.person.id) ?? ''))
}
