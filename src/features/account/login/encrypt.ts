import { passwordKey } from '@/api/settings'

/** What one block of a 512-bit key holds, in bytes. */
export const LONGEST_PASSWORD = 53

export const loadEncryption = () => import('jsencrypt')

/** For the back end's key; the same text comes out different every time. */
export async function encrypt(text: string) {
  const { JSEncrypt } = await loadEncryption()
  const key = new JSEncrypt()
  key.setPublicKey(passwordKey)
  const cipher = key.encrypt(text)
  if (!cipher) throw new Error('the text does not fit the key')
  return cipher
}
