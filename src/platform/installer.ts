/** Whether the phone lets this app install packages; true also where it knows no such permission. */
export const mayInstallPackages = () => Promise.resolve(true)

/** The phone's screen for that permission; false when it did not open, as in a browser. */
export const openInstallSettings = () => Promise.resolve(false)

/** Hands a downloaded package to the phone's installer. Rejects when that does not start, in a browser always. */
export const installPackage = (file: File): Promise<void> => Promise.reject(new Error(`no installer for ${file.name}`))
