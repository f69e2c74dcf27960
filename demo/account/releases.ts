import { createHash } from 'node:crypto'
import type { AppRelease } from '@/api/releases'

/** Stands for the package of a new version. No phone could install it. */
export const packageBytes = Buffer.alloc(3_000_000, 'Tessaro ')

export type Release = Omit<AppRelease, 'hasUpdate'>

const next: Release = {
  releaseId: 41,
  appCode: 'STAFF_APP',
  versionCode: 400,
  versionName: '3.4.0',
  downloadUrl: '/demo/packages/tsro-staff-400.apk',
  updateMode: 0,
  updateContent: '1. 日程支持按周查看\n2. 会员列表加载更快\n3. 修复已知问题',
  deliveryChannel: 'DIRECT',
  apkSha256: createHash('sha256').update(packageBytes).digest('hex'),
  fileSize: packageBytes.length,
}

/**
 * What the phones of each store are offered: a usual update, one that is forced, and one with a damaged package.
 * A browser counts as a phone if its user agent contains `TessaroStaff/android`.
 */
export const releases = (): Record<number, Release> => ({
  101: { ...next },
  102: { ...next, updateMode: 1 },
  103: { ...next, apkSha256: createHash('sha256').digest('hex') },
})
