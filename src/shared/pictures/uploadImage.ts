import { ALREADY_SHOWN } from '@/api/request'
import { upLoadFile } from '@/api/uploads'
import { NoAnswer } from '@/platform/http'
import { toast } from '@/platform/overlays'

/**
 * The address of the stored picture. It rejects as a request does: with `NoAnswer` when the picture did not arrive,
 * with `ALREADY_SHOWN` when the person has read why. With `needsSuccess` an address alone is no sign that it was stored.
 */
export async function uploadImage(
  file: File,
  { maxBytes = 2_097_152, tooBig = '上传图片不得大于2M', needsSuccess = false } = {},
) {
  if (file.size > maxBytes) {
    toast(tooBig)
    throw ALREADY_SHOWN
  }
  const answer = await upLoadFile(file).catch((error: unknown) => {
    // a server in trouble answers with a page of its own
    throw error instanceof SyntaxError ? new NoAnswer(error) : error
  })
  const info = answer?.info
  if (!info?.url || !(info.success ?? !needsSuccess)) throw new NoAnswer()
  return info.url
}
