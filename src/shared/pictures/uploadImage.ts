import { ALREADY_SHOWN, showRefusal } from '@/api/request'
import { upLoadFile } from '@/api/uploads'
import { NoAnswer } from '@/platform/http'

/**
 * Uploads a picture and returns its address. It rejects with `NoAnswer` if the picture did not arrive, and with
 * `ALREADY_SHOWN` if the person has been told why. `needsSuccess` is for answers whose address proves nothing.
 */
export async function uploadImage(
  file: File,
  { maxBytes = 2_097_152, tooBig = '上传图片不得大于2M', needsSuccess = false } = {},
) {
  if (file.size > maxBytes) {
    showRefusal(tooBig)
    throw ALREADY_SHOWN
  }
  const answer = await upLoadFile(file).catch((error: unknown) => {
    // a server in trouble answers with a web page, which is no JSON
    throw error instanceof SyntaxError ? new NoAnswer(error) : error
  })
  const info = answer?.info
  if (!info?.url || !(info.success ?? !needsSuccess)) throw new NoAnswer()
  return info.url
}
