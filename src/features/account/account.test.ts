import { expect, test, vi } from 'vitest'
import { store, stored } from '@/platform/storage'
import { club, gone, leaveAndReturn, openApp, pressBack, see, sees, tap, type, until } from '@tools/screen'

const isOn = async (row: string) => (await see(row)).closest('button')!.getAttribute('aria-checked') === 'true'

test('the template switch stands where the back end has it', async () => {
  await openApp({ as: 'manager', at: '/pages/setting/setting' })
  expect(await isOn('保存模板弹窗')).toBe(false)
  await tap('保存模板弹窗', { times: 2 })
  await until(() => stored('templateFlag') === 1)
  expect([await isOn('保存模板弹窗'), club.sentTo('/staff/StaffController/setIsTrainingLog').length]).toEqual([true, 1])

  const recover = club.answer('/setIsTrainingLog', { code: 500, msg: '请稍后再改' })
  await tap('保存模板弹窗')
  await see('请稍后再改')
  expect([await isOn('保存模板弹窗'), stored('templateFlag')]).toEqual([true, 1])
  recover()
  const lose = club.fail('/setIsTrainingLog')
  await tap('保存模板弹窗')
  await see('网络异常，请重试')
  expect(await isOn('保存模板弹窗')).toBe(true)
  lose()
  club.fail('/setIsTrainingLog', 'after')
  await tap('保存模板弹窗')
  await until(() => stored('templateFlag') === 0)
  expect(await isOn('保存模板弹窗')).toBe(false)
})

test('a person asks for a new version, and back closes the offer before the page', async () => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('TessaroStaff/android')
  await openApp({ as: 'manager', at: '/pages/setting/setting' })
  await tap('版本更新')
  await see('发现新版本 3.4.0')
  await pressBack()
  await gone('立即升级')
  expect(sees('版本更新')).toBe(true)
  delete club.releases[101]
  await tap('版本更新')
  await see('当前已是最新版本!')
})

test('a saved profile keeps what the page does not show', async () => {
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('周敏')
  await see('店长')
  await type('昵称', '')
  await type('姓名', '')
  await tap('保存')
  await see('请填写姓名')
  await type('姓名', '周敏&%')
  await type('昵称', '敏')
  club.fail('/updateSysUserInfo', 'after')
  await tap('保存', { times: 2 })
  await see('提交成功！')
  await see('周敏&%')
  await see('常用功能')
  const [{ body }, ...more] = club.sentTo('/staff/StaffController/updateSysUserInfo')
  expect(more).toEqual([])
  expect(body).toMatchObject({ id: 1001, sex: 0, headImage: club.staff[0].headImg, intro: club.staff[0].intro })
})

test('what was changed back after a lost answer is sent, though it is what the page came with', async () => {
  await openApp({ as: 'manager', at: '/pages/mine/userInfo' })
  await see('店长')
  const { nickName } = club.staff[0]
  await type('昵称', '敏')
  const lose = club.lose('/updateSysUserInfo', '/querySysUserInfo')
  await tap('保存')
  await see('网络异常，请重试')
  lose()
  await type('昵称', nickName)
  await tap('保存')
  await see('提交成功！')
  expect(club.staff[0].nickName).toBe(nickName)
})

test('a profile that did not come is asked for again, never overwritten', async () => {
  const recover = club.fail('/querySysUserInfo')
  await openApp({ as: 'allround', at: '/pages/mine/userInfo' })
  await see('加载失败，点击重试')
  recover()
  await tap('保存')
  await tap('加载失败，点击重试')
  await see('教练/会籍/团操教练')
  expect(club.sentTo('/staff/StaffController/updateSysUserInfo')).toEqual([])
})

test('an agreement that did not come can be asked for again, without a login', async () => {
  const recover = club.answer('/protocolInfo/3', { code: 0, info: { content: '' } })
  await openApp({ as: 'manager', at: '/pages/setting/PrivacyPolicy' })
  await see('协议暂时无法加载，请检查网络后重试。')
  recover()
  await tap('重新加载')
  await see('隐私政策')
  const asked = club.sentTo('/protocolInfo/3')
  expect(asked.map(({ headers }) => [headers.authorization, headers.loginname])).toEqual(
    Array(2).fill([undefined, undefined]),
  )
})

test('from the registration back to the login there is one login page, which nobody finds below the home screen', async () => {
  await openApp({ at: '/pages/login/login' })
  await tap('注册')
  await see('账号注册')
  await tap('登录')
  await gone('账号注册')
  const { stack } = await import('@/platform/stack')
  expect(stack.value.map(({ route }) => route)).toEqual(['/pages/login/login'])
})

test('who registers is sent to the customer service, and finds back to the login', async () => {
  await openApp({ at: '/pages/login/register' })
  await tap('注册')
  await see('请阅读并同意《用户协议》')
  await tap('我已阅读并同意')
  for (const [account, first, second, problem] of [
    ['four', '123456', '123456', '请输入5~18位账号'],
    ['fives', '12345', '654321', '请输入6~18位密码'],
    ['fives', '123456', '654321', '两次输入的密码不一致'],
  ]) {
    await type('请输入账号', account)
    await type('请输入密码', first)
    await type('请再次输入密码', second)
    await tap('注册')
    await see(problem)
  }
  await type('请再次输入密码', '123456')
  await tap('注册')
  await see('请稍等...')
  expect(document.querySelectorAll('.ring')).toHaveLength(1)
  await see('账号权限未开通，请联系客服入驻')
  await tap('设置')
  await tap('退出登录')
  await tap('确定退出')
  await see('账号登录')
  expect(club.requests).toEqual([])
})

test('whoever signs out while something is still being sent is warned', async () => {
  await openApp({ as: 'manager', at: '/pages/setting/setting' })
  const answer = club.delay('/setIsTrainingLog')
  await tap('保存模板弹窗')
  await until(() => club.sentTo('/setIsTrainingLog').length)
  await tap('退出登录')
  await see('上次提交仍在处理中，现在退出可能无法完成。')
  await tap('取消')
  answer()
  await until(() => stored('templateFlag') === 1)
  await tap('退出登录')
  await see('退出无法约课，收不到课程通知，真的要退出吗？')
  expect(sees('上次提交仍在处理中')).toBe(false)
})

test('the way back from the deletion page leads to the settings, also when it was opened alone', async () => {
  await openApp({ at: '/pages/setting/logOff' })
  // the title bar's arrow has the same name
  const button = await until(() => [...document.querySelectorAll('button')].find((one) => one.textContent === '返回'))
  await vi.advanceTimersByTimeAsync(400)
  button.click()
  await see('退出登录')
  expect(location.hash).toBe('#/pages/setting/setting')
})

test('a notice switch that the back end refuses returns to its place, one whose answer is lost stays', async () => {
  await openApp({ as: 'manager', at: '/pages/setting/NoticeSetting' })
  const lose = club.fail('/saveNoticePreference', 'after')
  await tap('课程通知')
  await see('设置成功')
  lose()
  await gone('设置成功')
  club.answer('/saveNoticePreference', { code: 500, msg: '暂不支持' })
  await tap('订单通知')
  await see('暂不支持')
  expect([await isOn('课程通知'), await isOn('订单通知'), sees('设置成功')]).toEqual([false, true, false])
})

test('a second switch is not lost while the first one is saved, and neither undoes the other', async () => {
  await openApp({ as: 'manager', at: '/pages/setting/NoticeSetting' })
  const release = club.delay('/saveNoticePreference')
  await tap('课程通知')
  await tap('订单通知')
  release()
  await see('订单通知：设置成功')
  expect(club.sentTo('/saveNoticePreference').at(-1)!.body).toMatchObject({
    sysNotice: true,
    courseNotice: false,
    orderNotice: false,
  })
})

test('an introduction that is saved while a new name is still on its way does not bring the old name back', async () => {
  const asItWas = { code: 0, info: { ...club.staff[0], userId: club.staff[0].id } }
  await openApp({ as: 'manager', at: '/pages/index/index' })
  await tap('周敏')
  await type('姓名', '周敏敏')
  const release = club.delay('/updateSysUserInfo')
  await tap('保存')
  await until(() => club.sentTo('/updateSysUserInfo').length)
  await tap('返回')
  await see('常用功能')
  const arrives = club.answer('/querySysUserInfo', asItWas)
  await tap('周敏')
  await type('个人介绍', '膝盖康复')
  arrives()
  await tap('保存')
  release()
  await until(() => club.staff[0].intro === '膝盖康复')
  expect(club.staff[0].fullName).toBe('周敏敏')
})

const codesSent = () => club.requests.filter(({ path }) => path.includes('/sendSmsCode/')).length

test('an SMS code signs a person in, without anything of the last one', async () => {
  store('ConsentAgreement', true)
  store('userId', 1001)
  store('userName', '周敏')
  store('dataAuthority', 3)
  await openApp({ at: '/pages/login/loginPhone' })
  await tap('登录')
  await see('请阅读并同意《用户协议》、《隐私政策》')
  await tap('我已阅读并同意')
  for (const wrong of ['12800001011', '1380000101', '138000010111']) {
    await type('请输入手机号', wrong)
    await tap('获取验证码')
    await see('请输入正确的手机号')
    await gone('请输入正确的手机号')
  }
  await type('请输入手机号', '13800001011')
  await type('请输入验证码', '246810')
  await tap('登录')
  await see('请先获取验证码')
  expect(club.requests).toEqual([])

  await tap('获取验证码', { times: 2 })
  await see('59s')
  await vi.advanceTimersByTimeAsync(58_000)
  expect([sees('1s'), codesSent()]).toEqual([true, 1])
  await see('获取验证码')

  const lose = club.fail('/loginBySms', 'after')
  await tap('登录')
  await see('网络异常，请重新获取验证码')
  lose()
  await tap('获取验证码')
  await see('59s')
  await type('请输入验证码', '246810')
  await tap('登录', { times: 2 })
  await see('罗杰')
  expect(club.sentTo('/management-api/auth/loginBySms')).toHaveLength(2)
  // the account's rights name another store than the first of its list
  await see('Tessaro 城西店')
  expect([stored('userName'), stored('loginName'), stored('storeId'), stored('dataAuthority')]).toEqual([
    '罗杰',
    '13800001011',
    103,
    2,
  ])
  expect(stored('storeList')).toEqual([
    { id: 101, name: 'Tessaro 滨江店' },
    { id: 103, name: 'Tessaro 城西店' },
  ])
})

test('a refused SMS login keeps nothing', async () => {
  store('ConsentAgreement', true)
  await openApp({ at: '/pages/login/loginPhone' })
  await tap('我已阅读并同意')
  await type('请输入手机号', '13800001002')
  await tap('获取验证码')
  await see('59s')
  await type('请输入验证码', '111111')
  const recover = club.fail('/auth/encrypt')
  await tap('登录')
  await see('网络异常，请重试')
  recover()
  await tap('登录')
  await see('验证码错误或已失效')
  club.answer('/auth/loginBySms', { code: 0, token: 'of nobody' })
  await tap('登录')
  await gone('请稍等...')
  expect([stored('token'), stored('userId')]).toEqual([undefined, undefined])
})

test('whoever comes back from reading the SMS finds the number as typed, and the time gone by counted', async () => {
  await openApp({ as: 'coach', at: '/pages/setting/Account_2' })
  await type('输入原手机号', '13912345678')
  await tap('获取验证码')
  await see('59s')
  leaveAndReturn()
  // while he read the SMS, the phone had stopped the app's timers
  vi.setSystemTime(Date.now() + 40_000)
  await until(() => sees('18s'))
  expect(((await see('输入原手机号')) as HTMLInputElement).value).toBe('13912345678')
})

test('a person moves the account to another number', async () => {
  await openApp({ as: 'coach', at: '/pages/setting/Account' })
  await tap('手机号')
  await see('验证原手机号')
  await tap('下一步')
  await see('请先获取验证码')
  // the SMS comes, but the answer to the request for it is lost
  const lose = club.fail('/sendSmsCode', 'after')
  await tap('获取验证码')
  await see('网络异常，请重试')
  lose()
  await type('短信验证码', '246810')
  // the back end has used up the code, and its answer is lost
  const loseToken = club.fail('/preChangeMobileGetToken', 'after')
  await tap('下一步')
  await see('网络异常，请重新获取验证码')
  loseToken()
  await tap('获取验证码')
  await see('59s')
  await type('短信验证码', '246810')
  await tap('下一步')
  await see('绑定手机号')
  await type('输入要绑定的手机号', '13912345678')
  await tap('获取验证码')
  await see('59s')
  await type('短信验证码', '246810')
  club.fail('/changeMobile', 'after')
  await tap('下一步')
  await see('换绑成功')
  expect([stored('phone'), club.staff[2].mobile]).toEqual(['13912345678', '13912345678'])
  expect(club.sentTo('/management-api/auth/getAccessToken').map(({ body }) => body)).toMatchObject([
    { mobile: '13800001003', clientType: 1 },
    { mobile: '13800001003', clientType: 1 },
    { mobile: '13912345678', clientType: 1 },
  ])
  await tap('返回首页')
  await see('林可心')
})
