import { fileAddress, freeAddress } from '@/platform/files'

/** Pictures that stay on the phone until they are sent, by the address under which they are shown. */
const files = new Map<string, File>()

export function keepPicture(file: File) {
  const address = fileAddress(file)
  files.set(address, file)
  return address
}

export const keptPicture = (address: string) => files.get(address)

export function letPictureGo(address: string) {
  if (files.delete(address)) freeAddress(address)
}
