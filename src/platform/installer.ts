/** What the Android app puts on the window of its web view. A browser and an iPhone have none. */
export interface PackageInstaller {
  /** Android's API level. */
  sdkLevel?: number
  canRequestPackageInstalls?: () => boolean | Promise<boolean>
  /** The phone's own screen for an action, opened for this app. Rejects when it does not open. */
  openSettings: (action: string) => Promise<void>
  /** Resolves when the system's installer has taken over. */
  install: (file: File) => Promise<void>
}
declare global {
  interface Window {
    packageInstaller?: PackageInstaller
  }
}

/** Up to Android 7 one switch for all apps decides, and the installer asks for it by itself. */
const FIRST_LEVEL_THAT_ASKS = 26

/** Whether the phone lets this app install packages; true also where it knows no such permission or does not tell. */
export async function mayInstallPackages() {
  const phone = window.packageInstaller
  const level = phone?.sdkLevel ?? 0
  if (level > 0 && level < FIRST_LEVEL_THAT_ASKS) return true
  try {
    return (await phone?.canRequestPackageInstalls?.()) ?? true
  } catch {
    return true
  }
}

/** The phone's screen for that permission; false when it did not open, as in a browser. */
export async function openInstallSettings() {
  try {
    await window.packageInstaller?.openSettings('android.settings.MANAGE_UNKNOWN_APP_SOURCES')
    return window.packageInstaller !== undefined
  } catch {
    return false
  }
}

/** Hands a downloaded package to the phone's installer. Rejects when that does not start, in a browser always. */
export async function installPackage(file: File) {
  // no words: the person reads this error's message
  if (!window.packageInstaller) throw new Error()
  await window.packageInstaller.install(file)
}
