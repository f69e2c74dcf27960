/*
 * Checks that a poster never waits longer than five seconds for a picture, and which addresses may
 * be drawn directly. Each way a download can end is tried on the function and on the component
 * together.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h } from 'vue'
import { download, NoAnswer } from '@/platform/http'
import PosterPicture from './PosterPicture.vue'
import { isCorsSafeImageUrl, resolvePosterImageSrc } from './posterPictures'

// Only `download` is replaced; `NoAnswer` stays the real class.
vi.mock('@/platform/http', async (original) => ({ ...(await original<object>()), download: vi.fn() }))
// happy-dom reads files in real time, which fake timers cannot move on
vi.mock('@/platform/files', () => ({ dataUrlOf: () => Promise.resolve('data:image/png;base64,face') }))
vi.mock('@/api/settings', async (original) => ({ ...(await original<object>()), imageHost: 'pictures.example' }))

const face = 'https://elsewhere.example/face.png'
const answers = {
  comes: () => Promise.resolve({ status: 200, file: new File(['face'], 'face', { type: 'image/png' }) }),
  'is missing': () => Promise.resolve({ status: 404, file: new File(['?'], 'face') }),
  'is given to nobody': () => Promise.reject(new NoAnswer()),
  'is slow': () => new Promise<never>(() => {}),
}

// After a failure the function returns the address unchanged, while the component shows the
// picture given as `instead`.
it.each([
  ['comes', 'data:image/png;base64,face', 'data:image/png;base64,face'],
  ['is missing', face, '/nobody.svg'],
  ['is given to nobody', face, '/nobody.svg'],
  ['is slow', face, '/nobody.svg'],
] as const)('a picture that %s stands on its poster in five seconds, or another one does', async (how, src, shown) => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  vi.mocked(download).mockImplementation(answers[how])
  const place = document.createElement('div')
  createApp(() => h(PosterPicture, { src: face, instead: '/nobody.svg' })).mount(place)
  // Started before the clock moves, so that its limit of 5000 ms ends within the step below. The
  // slow download never settles, and only that limit ends it.
  const resolved = resolvePosterImageSrc(face)
  await vi.advanceTimersByTimeAsync(5000)
  expect(await resolved).toBe(src)
  await vi.waitFor(() => expect(place.querySelector('img')?.getAttribute('src')).toBe(shown))
})

// The host must be followed by a slash, so "pictures.example.org" does not pass for
// "pictures.example". Upper case makes no difference.
it.each([
  ['data:image/png;base64,', true],
  ['/static/face.png', true],
  ['HTTPS://Pictures.example/face.png', true],
  ['https://pictures.example.org/face.png', false],
  [face, false],
  [undefined, false],
])('%s can be drawn as it stands: %s', (src, isSafe) => {
  expect(isCorsSafeImageUrl(src)).toBe(isSafe)
})
