import { passwordKey } from '@/api/settings'

/** The most bytes that a 512-bit key can encrypt at once. */
export const LONGEST_PASSWORD = 53

export const loadEncryption = () => import('jsencrypt')

/** Encrypts a text for the back end. The padding is random: the same text looks different every time. */
export async function encrypt(text: string) {
  const { JSEncrypt } = await loadEncryption()
  const key = new JSEncrypt()
  key.setPublicKey(passwordKey)
  const cipher = key.encrypt(text)
  if (!cipher) throw new Error('the text does not fit the key')
  return cipher
}
