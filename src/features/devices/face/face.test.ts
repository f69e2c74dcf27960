/*
 * Drives the face page inside the whole app with a camera made of stubs. `giveCamera` has to run
 * before the page opens; from then on `cameras` records each opening and whether its track has
 * been stopped. The tests compare that list, the arguments given to the canvas and the uploads
 * that reach the club.
 */
import { expect, test, vi } from 'vitest'
import { club, gone, leaveAndReturn, lookAway, openApp, pressBack, see, sees, tap, until } from '@tools/screen'

const PAGE = '/pages/home/face/faceNew'
const uploads = () => club.sentTo('/uploadFaceRecognition')

/** Every camera that was opened, and whether it was the front or the back one. */
const cameras: { facing: unknown; isOpen: boolean }[] = []
/**
 * Stopping the track is the one thing that sets `isOpen` to false, so the flag shows whether the
 * page has really let go of the camera. A request that includes sound fails here.
 */
const openCamera = ({ video, audio }: MediaStreamConstraints) => {
  expect(audio).toBeFalsy()
  const camera = { facing: (video as MediaTrackConstraints).facingMode, isOpen: true }
  cameras.push(camera)
  const track = Object.assign(new EventTarget(), { stop: () => (camera.isOpen = false) })
  return Promise.resolve({ getTracks: () => [track] })
}
const getUserMedia = vi.fn<typeof openCamera>()

/**
 * The list and the mock are shared by the tests, so both are emptied first. Everything is defined
 * as configurable, because the next test defines it again and would otherwise throw.
 */
function giveCamera() {
  cameras.length = 0
  getUserMedia.mockReset().mockImplementation(openCamera)
  Object.defineProperty(navigator, 'mediaDevices', { configurable: true, value: { getUserMedia } })
  const size = (value: number) => ({ configurable: true, get: () => value })
  Object.defineProperties(HTMLVideoElement.prototype, {
    srcObject: { configurable: true, writable: true, value: null },
    play: { configurable: true, value: () => Promise.resolve() },
    videoWidth: size(1920),
    videoHeight: size(1080),
    clientWidth: size(390),
    clientHeight: size(780),
  })
  const drawImage = vi.fn()
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ drawImage } as never)
  // Answers at once with a small blob of the type asked for, while the mock keeps the type and
  // quality for the test to read.
  const toBlob = vi
    .spyOn(HTMLCanvasElement.prototype, 'toBlob')
    .mockImplementation((tell, type) => tell(new Blob(['face'], { type })))
  return { drawImage, toBlob }
}

test('a face is taken as it was seen, taken again, sent once and stored', async () => {
  const { drawImage, toBlob } = giveCamera()
  await openApp({ as: 'manager', at: PAGE })
  await see('请将您的脸置于镜头中央')
  await until(() => cameras.length)
  for (const step of ['保存图片', '重新拍摄', '切换摄像头', '保存图片']) await tap(step)
  await see('重新拍摄')
  // Two openings for four taps: taking the picture again reuses the open camera, and switching
  // closes the first before the other is used.
  expect(cameras).toEqual([
    { facing: 'environment', isOpen: false },
    { facing: 'user', isOpen: true },
  ])
  // The 1920 × 1080 picture fills a view of 390 × 780, which is half as wide as high. Of the full
  // height of 1080 only 540 in width is seen, starting at (1920 - 540) / 2 = 690.
  expect(drawImage.mock.lastCall!.slice(1)).toEqual([690, 0, 540, 1080, 0, 0, 540, 1080])
  expect(toBlob.mock.lastCall!.slice(1)).toEqual(['image/jpeg', 0.6])

  const restore = club.fail('/uploadFaceRecognition')
  await tap('上传图片')
  await see('网络异常，请重试')
  expect(sees('录入中')).toBe(false)
  restore()
  await tap('上传图片', { times: 2 })
  await see('录入成功')
  // One upload failed and one came from the double tap, so the second tap sent nothing.
  expect(uploads()).toHaveLength(2)
  const { file, post } = uploads()[1].body as { file: string; post: File }
  expect(post).toMatchObject({ name: file, type: 'image/jpeg' })
  await gone('录入成功')
  await until(() => !cameras.some(({ isOpen }) => isOpen))
})

test('a refused face can be sent again, and the camera rests while nobody looks', async () => {
  giveCamera()
  await openApp({ as: 'allround', at: PAGE })
  await until(() => cameras.length)
  // Looking away stops the track. Coming back opens the camera anew, which adds a second entry
  // instead of reviving the first.
  const comeBack = lookAway()
  await until(() => !cameras[0].isOpen)
  comeBack()
  await until(() => cameras[1]?.isOpen)
  await tap('保存图片')
  await tap('上传图片')
  await see('未检测到清晰的人脸，请重新拍摄')
  expect([sees('上传图片'), sees('录入中')]).toEqual([true, false])
})

test('whoever leaves while his face is being stored hears when it is', async () => {
  giveCamera()
  await openApp({ as: 'manager', at: '/pages/index/index' })
  const { open } = await import('@/platform/pages')
  // The page is opened from another one, so that there is somewhere to go back to.
  await open(PAGE)
  await until(() => cameras.length)
  await tap('保存图片')
  const answer = club.delay('/uploadFaceRecognition')
  await tap('上传图片')
  // The upload must have left before the page does; its answer is held until afterwards.
  await until(() => uploads().length)
  await pressBack()
  answer()
  await see('录入人脸：录入成功')
})

test('without a camera the page says what it needs and tries again', async () => {
  giveCamera()
  // Only the first request is refused. The first tap on the button therefore asks for the camera
  // again, and the second takes the picture.
  getUserMedia.mockRejectedValueOnce(new DOMException('', 'NotAllowedError'))
  await openApp({ as: 'manager', at: PAGE })
  await see('需要申请您的相机/麦克风权限用于身份认证')
  await tap('保存图片')
  await gone('需要申请您的相机/麦克风权限用于身份认证')
  await tap('保存图片')
  await see('上传图片')
})

test('a stored face is only shown', async () => {
  giveCamera()
  await openApp({ as: 'manager', at: `${PAGE}?faceUrl=/demo/pictures/face-1.svg` })
  await see('如要重新录入人脸，请联系门店工作人员')
  // Coming back and switching would each open a camera on the page that takes pictures. Here
  // neither may, even after some time.
  leaveAndReturn()
  await tap('切换摄像头')
  await vi.advanceTimersByTimeAsync(100)
  expect(sees('保存图片')).toBe(false)
  expect(cameras).toEqual([])
})
