/*
 * Takes a face picture with the browser's camera, checks that the still shows a real image, and
 * follows it through the upload back to the home page.
 */
import { expect, test } from 'vitest'
import { newPhone, shot, signIn } from './browser'

test('what the camera sees is what is taken and stored', async () => {
  const page = await newPhone()
  await signIn(page, 'manager')
  const tap = (name: string) => page.getByRole('button', { name, exact: true }).tap()
  await tap('录入人脸')
  await tap('确定')
  // Before the first frame has played there would be nothing to take.
  await page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0)
  await shot(page, 'face')
  // Listening starts before the taps that lead to the upload, so the request cannot slip by.
  const sent = page.waitForRequest('**/uploadFaceRecognition')
  await tap('保存图片')
  const still = page.getByAltText('人脸')
  const colours = await still.evaluate(async (picture: HTMLImageElement) => {
    await picture.decode()
    const { naturalWidth: width, naturalHeight: height } = picture
    const brush = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!
    brush.drawImage(picture, 0, 0)
    // Counts the different byte values, 256 at most; a picture of one plain colour has no more
    // than four.
    return new Set(brush.getImageData(0, 0, width, height).data).size
  })
  expect(colours).toBeGreaterThan(20)
  await shot(page, 'face taken')
  await tap('上传图片')
  await page.getByText('录入成功').waitFor()
  expect((await sent).headers()['content-type']).toMatch(/^multipart/)
  await page.getByText('常用功能').waitFor()
})
