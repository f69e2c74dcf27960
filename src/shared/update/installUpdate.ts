/*
 * Brings an offered version to the phone: through a store page, or by downloading the package,
 * comparing its digest and handing it to the system installer. updateApp is the way in and holds
 * the running flag, while bring chooses the route. The last good package stays in module state
 * between runs, so a later call with the same link goes straight to the installation.
 */
import { sha256 } from '@noble/hashes/sha2.js'
import { bytesToHex } from '@noble/hashes/utils.js'
import { openLink } from '@/platform/device'
import { download } from '@/platform/http'
import { installPackage, mayInstallPackages, openInstallSettings } from '@/platform/installer'
import { askAboutApp, toastAboutApp } from '@/platform/overlays'
import { pageInFront } from '@/platform/pages'
import { normalizePlatform, STAFF_IOS_FALLBACK_LINK, type AppUpdate } from './appVersionUpdate'

interface Package {
  file: File
  link: string
}

// Shared by the whole app, since a download goes on when its dialog has closed.
let isRunning = false
let downloaded: Package | undefined

/** Whether a package is being downloaded, or waits to be installed. */
export const isUpdating = () => isRunning || downloaded !== undefined
export const forgetPackage = () => void (downloaded = undefined)

const PIECE = 4 * 1024 * 1024

/** The digest of a file, read piece by piece so that the screen does not freeze. */
async function sha256Of(file: File) {
  const hash = sha256.create()
  // `slice` stops at the end of the file, so 10 MiB are read as 4, 4 and 2.
  for (let start = 0; start < file.size; start += PIECE) {
    hash.update(new Uint8Array(await file.slice(start, start + PIECE).arrayBuffer()))
  }
  return bytesToHex(hash.digest())
}

async function fetchPackage(link: string, { appVerNum, apkSha256 }: AppUpdate): Promise<Package | undefined> {
  const waiting = pageInFront().loading('正在下载')
  const tell = (received: number, total: number | undefined) => {
    if (total) waiting.say(`版本更新,正在下载${Math.min(100, Math.floor((received / total) * 100))}% `)
  }
  try {
    const { status, file } = await download(link, `_downloads/tsro-staff-${appVerNum}-${Date.now()}.apk`, { tell })
    // The digest is compared only if the release names one. bytesToHex writes lower case, hence
    // the lowering of the expected text.
    const isSound = status === 200 && (!apkSha256 || (await sha256Of(file)) === apkSha256.trim().toLowerCase())
    return isSound ? { file, link } : undefined
  } catch {
    return undefined
  } finally {
    waiting()
  }
}

async function runRuntimeInstall({ file, link }: Package) {
  try {
    await installPackage(file)
  } catch (error) {
    // Without this the next try would hand the same file to the installer instead of downloading
    // it anew.
    forgetPackage()
    const { message, msg } = (error ?? {}) as { message?: string; msg?: string }
    const reason = message || msg
    const isWanted = await askAboutApp({
      title: '自动安装失败',
      text: `${reason ? `安装未拉起（${reason}），` : '未能自动拉起系统安装界面，'}是否改用系统浏览器下载安装？`,
      yes: '浏览器下载',
    })
    if (isWanted && !(await openLink(link))) toastAboutApp('打开浏览器失败', { duration: 1500 })
  }
}

async function installDownloadedApk(ready: Package) {
  if (!(await mayInstallPackages())) {
    const isGoing = await askAboutApp({
      title: '需要开启安装权限',
      text: '安装包已下载完成，请在系统设置中开启“允许安装未知应用”权限，返回后点击“立即升级”即可直接安装（无需重新下载）。',
      yes: '去设置',
      no: '直接尝试安装',
    })
    // If the person declines, or the settings do not open, the installation is tried all the same.
    if (isGoing && (await openInstallSettings())) return 'inSettings'
  }
  return runRuntimeInstall(ready)
}

async function openStore(link: string) {
  if (!(await openLink(link))) toastAboutApp('打开应用商店失败')
}

async function bring(update: AppUpdate) {
  const platform = normalizePlatform()
  if (!platform) return toastAboutApp('请在手机 App 中进行更新')
  const link = update.link.trim()
  if (platform === 'IOS') return openStore(link || STAFF_IOS_FALLBACK_LINK)
  if (!link) return toastAboutApp('暂未配置更新下载地址')
  if (update.deliveryChannel === 'APP_STORE') return openStore(link)
  if (!/^https?:\/\//i.test(link)) return toastAboutApp('启动更新下载失败', { duration: 1500 })
  // A failed fetch also clears a package kept from another link, so an older one is never
  // installed in its place.
  if (downloaded?.link !== link) downloaded = await fetchPackage(link, update)
  if (!downloaded) return toastAboutApp('更新下载失败，请稍后重试', { duration: 1500 })
  return installDownloadedApk(downloaded)
}

/**
 * Downloads and installs a version, only one at a time. 'inSettings' means that the person first has to allow the
 * installation in the phone's settings; the package is kept.
 */
export async function updateApp(update: AppUpdate) {
  if (isRunning) return
  isRunning = true
  try {
    // The `await` keeps the flag set until the work has ended; a bare return would clear it while
    // the download still runs.
    return await bring(update)
  } finally {
    isRunning = false
  }
}
