/*
 * Checks which upload answers count as a stored picture, and that a file over the limit is refused
 * with a toast before anything is sent. The upload is mocked, so each test chooses the server's
 * answer.
 */
import { expect, it, vi } from 'vitest'
import { upLoadFile } from '@/api/uploads'
import { NoAnswer } from '@/platform/http'
import { overlays } from '@/platform/overlays'
import { uploadImage } from './uploadImage'

vi.mock('@/api/uploads')

const picture = new File(['签名'], 'sign.png')
const url = 'https://pictures/1.png'

// An address without `success` is enough here; an explicit false outweighs it.
it.each([
  [{ code: 0, info: { success: true, url } }, url],
  [{ code: 0, info: { url } }, url],
  [{ code: 0, info: { success: false, url } }, undefined],
  [{ info: null }, undefined],
  [{}, undefined],
])('takes %j for %s', async (answer, address) => {
  vi.mocked(upLoadFile).mockResolvedValue(answer as Awaited<ReturnType<typeof upLoadFile>>)
  if (address) expect(await uploadImage(picture)).toBe(address)
  else await expect(uploadImage(picture)).rejects.toBeInstanceOf(NoAnswer)
})

it('takes an address alone for none where the answer has to say that the picture was stored', async () => {
  vi.mocked(upLoadFile).mockResolvedValue({ code: 0, info: { url } })
  await expect(uploadImage(picture, { needsSuccess: true })).rejects.toBeInstanceOf(NoAnswer)
})

it('sends no picture that is too big, and says so', async () => {
  // Earlier tests have uploaded, and their calls would spoil the last check.
  vi.mocked(upLoadFile).mockClear()
  const big = new File([new Uint8Array(2_097_153)], 'big.jpg')
  // The rejection carries undefined, because the toast has already told the person.
  await expect(uploadImage(big)).rejects.toBeUndefined()
  expect(overlays.toast.value?.text).toBe('上传图片不得大于2M')
  // The two characters take six bytes in UTF-8, one over this limit.
  await expect(uploadImage(picture, { maxBytes: 5, tooBig: '照片过大' })).rejects.toBeUndefined()
  expect(overlays.toast.value?.text).toBe('照片过大')
  expect(upLoadFile).not.toHaveBeenCalled()
})
