import type * as api from '@/api/login'
import { createHash } from 'node:crypto'
import { smsCode } from '../accounts'
import type { Club, Endpoints } from '../club'
import { needs, ok, refuse } from '../shared/answers'
import { decrypt, signingSalt } from './key'
import { loginAnswer, signIn } from './login'

const sha256 = (text: string) => createHash('sha256').update(text).digest('hex')

const accessTokenOf = (mobile: string) => sha256(`access ${mobile}`).slice(0, 32)
const changeTokenOf = (mobile: string) => sha256(`change ${mobile}`).slice(0, 32)

const FOR_LOGIN = '1'
const FOR_CHANGE = '3'

/** Checks an SMS code. It counts only once, and only for what it was asked for. */
function check({ codes }: Club, mobile: string, purpose: string, code?: string) {
  if (codes.get(mobile) !== purpose || code !== smsCode) refuse('验证码错误或已失效')
  codes.delete(mobile)
}

export const beforeLogin: Endpoints = (side, club) => {
  side.post('/auth/login', async (c) => {
    const sent = await needs<typeof api.userLogin>(c, 'username', 'password', 'pushId')
    const person = club.staff.find(({ account }) => account === sent.username)
    if (!person || decrypt(sent.password) !== person.password) refuse('账号或密码错误')
    return loginAnswer(club, signIn(club, person, sent.pushId))
  })

  side.post('/management-api/auth/getAccessToken', async (c) => {
    const { mobile, rand, signature } = await needs<typeof api.getCodeAc>(
      c,
      'mobile',
      'rand',
      'signature',
      'clientType',
      'appVerNum',
    )
    if (signature !== sha256(`${signingSalt}${mobile}${rand}`)) refuse('签名错误')
    return ok<typeof api.getCodeAc>(null, { accessToken: accessTokenOf(mobile) })
  })

  side.get('/management-api/auth/sendSmsCode/:mobile/:type/:accessToken', (c) => {
    const { mobile, type, accessToken } = c.req.param()
    if (accessToken !== accessTokenOf(mobile)) refuse('请求已失效，请重试')
    if (type === FOR_LOGIN && !club.staff.some((person) => person.mobile === mobile)) refuse('该手机号未开通账号')
    club.codes.set(mobile, type)
    return ok()
  })

  side.post('/management-api/auth/loginBySms', async (c) => {
    const sent = await needs<typeof api.phoneLogin>(c, 'username', 'password', 'pushId')
    check(club, sent.username, FOR_LOGIN, decrypt(sent.password))
    const person = club.staff.find(({ mobile }) => mobile === sent.username)
    if (!person) refuse('该手机号未开通账号')
    return loginAnswer(club, signIn(club, person, sent.pushId))
  })
}

export const behindLogin: Endpoints = (side, club) => {
  side.post('/management-api/api/mine/preChangeMobileGetToken', async (c) => {
    const { mobile, code } = await needs<typeof api.checkPhone>(c, 'mobile', 'code')
    if (mobile !== c.var.login.person.mobile) refuse('手机号与当前账号不符')
    check(club, mobile, FOR_CHANGE, code)
    return ok<typeof api.checkPhone>({ memberChangeMobileToken: changeTokenOf(mobile) })
  })

  side.post('/management-api/api/mine/changeMobile', async (c) => {
    const { person } = c.var.login
    const sent = await needs<typeof api.changeMobile>(c, 'mobile', 'code', 'memberChangeMobileToken')
    if (sent.memberChangeMobileToken !== changeTokenOf(person.mobile)) refuse('请先验证原手机号')
    if (club.staff.some(({ mobile }) => mobile === sent.mobile)) refuse('该手机号已被绑定')
    check(club, sent.mobile, FOR_CHANGE, sent.code)
    person.mobile = sent.mobile
    return ok()
  })

  side.delete('/auth/logout', (c) => {
    club.logins.delete(c.var.login.token)
    return ok()
  })
}
