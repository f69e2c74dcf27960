/*
 * Drives the picture set through its buttons, with the upload mocked, and checks what reaches the
 * model value and a waiting save. The first two tests hold uploads open and answer them by hand;
 * the third keeps pictures on the phone and sends nothing. `drawSet` mounts the set on a page of
 * its own and feeds each update back as the new value.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { createApp, h, ref } from 'vue'
import { upLoadFile } from '@/api/uploads'
import { overlays } from '@/platform/overlays'
import { fire, makePage, pageKey, stack } from '@/platform/stack'
import { givePictures } from '@tools/screen'
import { keptPicture } from './keptPictures'
import PhotoSet from './PhotoSet.vue'

vi.mock('@/api/uploads')

const photo = (name: string, bytes = 3) => new File([new Uint8Array(bytes)], name)

function drawSet(props: object, addresses: string[] = []) {
  const pictures = ref(addresses)
  const set = ref<InstanceType<typeof PhotoSet>>()
  const { page } = makePage('/pages/index/index', {}, { title: '', load: vi.fn() }, {})
  stack.value = [page]
  const screen = document.createElement('main')
  const app = createApp(() =>
    h(PhotoSet, {
      ref: set,
      ...props,
      modelValue: pictures.value,
      'onUpdate:modelValue': (all: string[]) => (pictures.value = all),
    }),
  )
  app.provide(pageKey, page).mount(screen)
  onTestFinished(() => app.unmount())
  // Lets pending promises run without moving the clock. The set's own `settled()` is another
  // thing: a save awaits it for the pictures.
  const settled = () => vi.advanceTimersByTimeAsync(0)
  const button = (name: string) => screen.querySelector<HTMLElement>(`[aria-label="${name}"]`)
  // The files have to be laid ready before the click that asks for them.
  const choose = (...files: File[]) => (givePictures(...files), button('添加图片')!.click(), settled())
  return { app, pictures, set, page, button, choose, settled }
}
const stored = (url: string) => ({ code: 0, info: { success: true, url } })

it('sends several at once, and a save waits until all have arrived, after another try for those that failed', async () => {
  // One function for each upload, in the order of the calls. Called without an address, it answers
  // with no url, which stands for a failed upload.
  const answers: ((url?: string) => void)[] = []
  vi.mocked(upLoadFile).mockImplementation(
    () => new Promise((resolve) => answers.push((url) => resolve({ code: 0, info: { success: true, url } } as never))),
  )
  const { pictures, set, button, choose, settled } = drawSet({ max: 4 }, ['/old.jpg'])
  await choose(photo('1'), photo('2'))
  await choose(photo('3'), photo('4'))
  // With one old picture and a limit of 4 there is room for three: of the second pair only "3" is
  // sent, and the button to add goes.
  expect([answers.length, button('添加图片')]).toEqual([3, null])

  const saved = vi.fn()
  // One mock records both ends: the list of pictures, or "stopped" if the save is refused.
  const save = () => void set.value!.settled().then(saved, () => saved('stopped'))
  save()
  answers[0]('/1.jpg')
  answers[1]('/2.jpg')
  await settled()
  expect([pictures.value, saved.mock.calls]).toEqual([['/old.jpg', '/1.jpg', '/2.jpg'], []])
  answers[2]()
  await settled()
  expect([saved.mock.lastCall, overlays.toast.value?.text]).toEqual([['stopped'], '网络异常，请重试'])
  expect([button('重新上传'), button('添加图片')]).toEqual([expect.anything(), null])

  // Saving again is what sends the failed picture anew, so a fourth upload is there to be
  // answered.
  save()
  answers[3]('/3.jpg')
  await settled()
  const all = ['/old.jpg', '/1.jpg', '/2.jpg', '/3.jpg']
  expect([pictures.value, saved.mock.lastCall]).toEqual([all, [all]])
  expect(vi.mocked(upLoadFile).mock.lastCall![0].name).toBe('3')
})

// The save is asked for before the page goes, and its promise must still bring both late pictures.
it('gives a save all pictures, those too that arrive after the page has been left', async () => {
  const answers: (() => void)[] = []
  vi.mocked(upLoadFile).mockImplementation(
    ({ name }) => new Promise((resolve) => answers.push(() => resolve(stored(`/${name}.jpg`)))),
  )
  const { app, set, choose, settled } = drawSet({ max: 4 }, ['/old.jpg'])
  await choose(photo('1'), photo('2'))
  const all = set.value!.settled()
  app.unmount()
  // The loop also reaches entries added while it runs, so the uploads may start together or one
  // after another.
  for (const arrive of answers) {
    arrive()
    await settled()
  }
  expect(await all).toEqual(['/old.jpg', '/1.jpg', '/2.jpg'])
})

it('keeps a picture on the phone until it is to be sent, and lets go of it with the page', async () => {
  const free = vi.spyOn(URL, 'revokeObjectURL')
  // Forgets the uploads of the earlier tests, as this one expects that there were none.
  vi.mocked(upLoadFile).mockReset()
  const { pictures, page, button, choose, settled } = drawSet({ keeps: true })
  // One byte more than 2 × 1024 × 1024; the next file has exactly that size and is taken.
  await choose(photo('big', 2_097_153))
  expect([pictures.value, overlays.toast.value?.text]).toEqual([[], '上传图片不得大于2M'])

  const file = photo('right', 2_097_152)
  await choose(file)
  expect([pictures.value.map(keptPicture), vi.mocked(upLoadFile).mock.calls]).toEqual([[file], []])

  // a long press asks whether to delete, and the click after it opens nothing
  const shown = button('查看图片')!
  shown.dispatchEvent(new MouseEvent('pointerdown'))
  await vi.advanceTimersByTimeAsync(500)
  shown.dispatchEvent(new MouseEvent('click', { detail: 1, cancelable: true }))
  expect([overlays.questions[0].text, document.querySelector('[tabindex="-1"]')]).toEqual(['确认删除该图片吗', null])
  // Read before the answer, because the deletion empties the list.
  const [address] = pictures.value
  overlays.questions[0].answer(true)
  await settled()
  expect([pictures.value, free.mock.lastCall]).toEqual([[], [address]])

  await choose(file)
  const [next] = pictures.value
  // A picture still in the set is freed when its page unloads, without any deletion.
  fire(page, 'unload')
  expect(free.mock.lastCall).toEqual([next])
})
