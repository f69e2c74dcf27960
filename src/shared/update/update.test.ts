/*
 * Drives the app from its home and settings pages and watches the update dialog, the download and
 * the installation as a person would. Before each test the user agent becomes that of the Android
 * shell, and a fake window.packageInstaller answers from the shared `phone` object and records
 * there what it was asked to do. `club` plays the back end: tests change its releases or make an
 * endpoint fail, and count the requests that it got.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import type { PackageInstaller } from '@/platform/installer'
import { club, gone, leaveAndReturn, openApp, pressBack, see, sees, tap, until } from '@tools/screen'

/** Stands for the Android shell around the web view. */
let phone: { mayInstall: boolean; install: PackageInstaller['install']; installed: string[]; settings: string[] }

beforeEach(() => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android 14; wv TessaroStaff/android')
  phone = {
    mayInstall: true,
    installed: [],
    settings: [],
    install: ({ name }) => Promise.resolve(void phone.installed.push(name)),
  }
  window.packageInstaller = {
    sdkLevel: 34,
    canRequestPackageInstalls: () => phone.mayInstall,
    openSettings: (action) => Promise.resolve(void phone.settings.push(action)),
    // Looked up at each call, so a test can still replace `phone.install` after this set-up.
    install: (file) => phone.install(file),
  }
  // Vitest runs the function returned here as the clean-up after each test.
  return () => delete window.packageInstaller
})

const openHome = () => openApp({ as: 'manager', at: '/pages/index/index' })
const packages = () => club.sentTo('/demo/packages').length
const checks = () => club.sentTo('/version/checkClient').length

/**
 * Waits until a new check has gone out, then moves the fake clock on a little. Otherwise a test
 * could find no dialog merely because the answer had not been handled yet.
 */
async function comeBack() {
  const before = checks()
  leaveAndReturn()
  await until(() => checks() > before)
  await vi.advanceTimersByTimeAsync(100)
}

test('an update can wait until tomorrow', async () => {
  await openHome()
  await see('发现新版本 3.4.0')
  await comeBack()
  expect(sees('立即升级')).toBe(true)
  await pressBack()
  await gone('立即升级')
  await comeBack()
  expect(sees('立即升级')).toBe(false)
  // The quiet time is 24 hours and must be exceeded, so 25 bring the offer back.
  vi.setSystemTime(Date.now() + 25 * 3_600_000)
  await comeBack()
  await tap('关闭')
  await gone('立即升级')
})

test('a forced one cannot', async () => {
  // Mode 1 makes updateForce 1: the dialog then has no 关闭 and outlasts the back button.
  club.releases[101].updateMode = 1
  await openHome()
  await see('立即升级')
  await pressBack()
  await comeBack()
  expect([sees('立即升级'), sees('关闭')]).toEqual([true, false])
})

test('whoever asks for an update hears of it each time', async () => {
  await openApp({ as: 'manager', at: '/pages/setting/setting' })
  // The second round follows at once, within the quiet time, which a manual check ignores.
  for (let i = 0; i < 2; i++) {
    await tap('版本更新')
    await see('立即升级')
    await pressBack()
    await gone('立即升级')
  }
  const mend = club.fail('/version/checkClient')
  await tap('版本更新')
  await see('检查更新失败，请稍后重试')
  mend()
  club.releases = {}
  await tap('版本更新')
  await see('当前已是最新版本!')
})

test('the package waits while the person allows its installation', async () => {
  phone.mayInstall = false
  await openHome()
  // The second tap must not start a second download; the count of packages below shows it.
  await tap('立即升级', { times: 2 })
  await see('版本更新,正在下载50%')
  await pressBack()
  await gone('立即升级')
  // The dialog is closed by now, but the download went on and its question still appears.
  await tap('去设置')
  await until(() => phone.settings.length)
  await comeBack()
  phone.mayInstall = true
  await tap('立即升级')
  await until(() => phone.installed.length)
  // One download serves both runs, because the package was kept while the person was in the
  // settings.
  expect([packages(), phone.settings]).toEqual([1, ['android.settings.MANAGE_UNKNOWN_APP_SOURCES']])
  expect(phone.installed[0]).toMatch(/^_downloads\/tsro-staff-400-\d{13}\.apk$/)
})

test('a damaged package is not installed, also when the dialog was closed meanwhile', async () => {
  // The download itself succeeds; only the comparison of digests can reject this package.
  club.releases[101].apkSha256 = '0'.repeat(64)
  await openHome()
  await tap('立即升级')
  await see('正在下载')
  await pressBack()
  await gone('立即升级')
  await see('更新下载失败，请稍后重试')
  expect(phone.installed).toEqual([])
})

test('a download that breaks off can be tried again', async () => {
  const mend = club.fail('/demo/packages')
  await openHome()
  await tap('立即升级')
  await see('更新下载失败，请稍后重试')
  mend()
  await tap('立即升级')
  await until(() => phone.installed.length)
})

test('where the installer does not start, the browser takes over', async () => {
  // The rejection's message has to turn up in the question that offers the browser.
  phone.install = () => Promise.reject(new Error('存储空间不足'))
  const opened = vi.spyOn(window, 'open').mockReturnValue({} as Window)
  await openHome()
  await tap('立即升级')
  await see('安装未拉起（存储空间不足），是否改用系统浏览器下载安装？')
  await tap('浏览器下载')
  await until(() => opened.mock.calls.length)
  expect(opened.mock.calls[0][0]).toBe('http://localhost:3000/demo/packages/tsro-staff-400.apk')
})

test.each([
  ['an iPhone', 'TessaroStaff/ios', {}, 'itms-apps://apps.example/app/id000000000'],
  [
    'an Android phone with a store',
    'TessaroStaff/android',
    { deliveryChannel: 'APP_STORE', downloadUrl: 'market://details?id=staff' },
    'market://details?id=staff',
  ],
])('%s is led to its store', async (_, userAgent, release, address) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent)
  Object.assign(club.releases[101], release)
  const followed: string[] = []
  await openHome()
  await see('立即升级')
  // Kept before the spy replaces it, so that other elements still react to clicks; those on links
  // are only recorded, and no page is left.
  const click = HTMLElement.prototype.click
  vi.spyOn(HTMLElement.prototype, 'click').mockImplementation(function (this: HTMLElement) {
    if (this instanceof HTMLAnchorElement) followed.push(this.href)
    else click.call(this)
  })
  await tap('立即升级')
  await until(() => followed.length)
  expect([followed, packages()]).toEqual([[address], 0])
})
