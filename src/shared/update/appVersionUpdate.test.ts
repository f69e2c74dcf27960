/*
 * Checks the update rules at two levels: payload and prompting directly with made-up releases,
 * then the whole check against the back end that useClub plays. Both levels share stored values: a
 * check that ends in an offer writes its time and version, and the next one reads them to keep
 * quiet. A check needs the user agent of a phone, or it ends before any request.
 */
import { expect, test, vi } from 'vitest'
import type { AppRelease } from '@/api/releases'
import { store, stored } from '@/platform/storage'
import { useClub } from '@tools/transport'
import {
  buildUpdatePayload,
  checkStaffAppVersion,
  shouldPromptUpdate,
  STAFF_IOS_FALLBACK_LINK,
} from './appVersionUpdate'

/**
 * The code is text and the address is padded, so the payload has to show the number 400 and a
 * trimmed link.
 */
const release: Partial<AppRelease> = {
  hasUpdate: true,
  versionCode: '400',
  downloadUrl: ' https://club.example/a.apk ',
}

test('an offer has the same shape whatever the answer leaves out', () => {
  expect(buildUpdatePayload({ ...release, updateMode: '1', updateContent: ' \n' }, 'ANDROID')).toEqual({
    releaseId: null,
    appCode: 'STAFF_APP',
    appVerNum: 400,
    versionTag: '',
    updateContent: '发现新版本，建议立即更新',
    link: 'https://club.example/a.apk',
    updateMode: 1,
    updateForce: 1,
    deliveryChannel: '',
    apkSha256: '',
    fileSize: 0,
  })
})

// Without an address Android gets no payload, while iOS falls back to the store link. An iOS
// address must begin with a store scheme, or with https and the exact host: the slash after it
// keeps out apps.apple.com.club.example.
test.each<[string, 'ANDROID' | 'IOS', string | undefined]>([
  ['', 'ANDROID', undefined],
  ['', 'IOS', STAFF_IOS_FALLBACK_LINK],
  ['https://club.example/app', 'IOS', STAFF_IOS_FALLBACK_LINK],
  ['http://apps.apple.com/app/id1', 'IOS', STAFF_IOS_FALLBACK_LINK],
  ['https://apps.apple.com.club.example/', 'IOS', STAFF_IOS_FALLBACK_LINK],
  ['https://apps.apple.com/app/id1', 'IOS', 'https://apps.apple.com/app/id1'],
  ['ITMS-APP://itunes.apple.com/app/id1', 'IOS', 'ITMS-APP://itunes.apple.com/app/id1'],
])('“%s” on %s leads to %s', (downloadUrl, platform, link) => {
  expect(buildUpdatePayload({ ...release, downloadUrl }, platform)?.link).toBe(link)
})

const HOUR = 3_600_000
// The interval must be exceeded, so 24 hours stay quiet and 25 do not. Version 401 is newer than
// the stored 400 and is offered after 36 seconds; mode 1 ignores the interval, and mode 2 needs a
// manual check.
test.each<
  [prompts: boolean, updateMode: number, versionCode: number, hoursSince: number | undefined, isManual: boolean]
>([
  [true, 0, 400, undefined, false],
  [false, 0, 400, 23, false],
  [false, 0, 400, 24, false],
  [true, 0, 400, 25, false],
  [true, 0, 401, 0.01, false],
  [true, 0, 400, 1, true],
  [true, 1, 400, 1, false],
  [false, 2, 401, undefined, false],
  [true, 2, 400, 1, true],
])('prompts: %s, with mode %i, version %i, %s hours after 400 was offered, asked for: %s', (...row) => {
  const [prompts, updateMode, versionCode, hoursSince, manualCheck] = row
  // One reading of the clock serves both sides, or the row of exactly 24 hours could tip over.
  const now = Date.now()
  if (hoursSince !== undefined) {
    store('showUploadViewDate', now - hoursSince * HOUR)
    store('showUploadViewVer', 400)
  }
  const update = buildUpdatePayload({ ...release, versionCode, updateMode }, 'ANDROID')
  expect(shouldPromptUpdate(update, { now, manualCheck })).toBe(prompts)
})

const asAndroid = () => vi.stubGlobal('navigator', { userAgent: 'TessaroStaff/android' })

test.each([
  ['101', 101],
  ['0', undefined],
  ['abc', undefined],
  ['1.5', undefined],
])('a phone of store "%s" says so only when it is one', async (storeId, sent) => {
  asAndroid()
  const club = useClub()
  store('storeId', storeId)
  expect(await checkStaffAppVersion()).toMatchObject({ status: 'update', update: { appVerNum: 400 } })
  expect(club.requests[0].body).toEqual({
    appCode: 'STAFF_APP',
    platform: 'ANDROID',
    currentVersionCode: __VERSION_CODE__,
    manualCheck: false,
    storeId: sent,
  })
  expect(stored('showUploadViewVer')).toBe(400)
  // The first check has just stored this offer, so the same version now comes back as a candidate
  // only.
  expect(await checkStaffAppVersion()).toMatchObject({ status: 'throttled', candidate: { appVerNum: 400 } })
  club.leave()
})

test('no offer of the installed version, none in a browser, and a failure is told as one', async () => {
  const club = useClub()
  expect(await checkStaffAppVersion()).toEqual({ status: 'unsupported', update: null })
  expect(club.requests).toEqual([])
  asAndroid()
  const stop = club.answer('/version/checkClient', { code: 0, info: { ...release, versionCode: __VERSION_CODE__ } })
  // A manual check lifts the quiet time, but not the rule that the version must be higher than the
  // installed one.
  expect(await checkStaffAppVersion({ manualCheck: true })).toEqual({ status: 'latest', update: null })
  stop()
  club.fail('/version/checkClient')
  expect(await checkStaffAppVersion()).toMatchObject({ status: 'error' })
  club.leave()
})
