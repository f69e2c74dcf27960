import { expect, test, vi } from 'vitest'
import { choosePictures, dataUrlOf, fileFromDataUrl, saveToAlbum } from './files'

function answerChooser(files: File[]) {
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: files })
    this.dispatchEvent(new Event(files.length ? 'change' : 'cancel'))
  })
}

test('a chooser left without a picture gives none, and never more than were asked for', async () => {
  answerChooser([])
  expect(await choosePictures({ count: 3 })).toEqual([])
  const files = ['a', 'b', 'c'].map((name) => new File([name], `${name}.png`, { type: 'image/png' }))
  answerChooser(files)
  expect(await choosePictures({ count: 2 })).toEqual(files.slice(0, 2))
  expect(document.querySelector('input')).toBeNull()
})

test('a data URL becomes a file and back; any other text is refused', async () => {
  const dot = 'data:image/gif;base64,R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7'
  const file = fileFromDataUrl(dot, '体测.gif')
  expect([file.name, file.type, file.size]).toEqual(['体测.gif', 'image/gif', 42])
  expect(await dataUrlOf(file)).toBe(dot)
  expect(() => fileFromDataUrl('https://club.example/a.png', 'a.png')).toThrow()
})

test('files saved at once are downloaded one by one: Safari drops what follows too soon', async () => {
  vi.useFakeTimers()
  const began = Date.now()
  const downloads: [name: string, at: number][] = []
  vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
    downloads.push([this.download, Date.now() - began])
  })
  const save = (name: string) => saveToAlbum(new File(['.'], name))
  const all = Promise.all(['a', 'b', 'c'].map(save))
  await vi.advanceTimersByTimeAsync(1100)
  await all
  void save('d')
  await vi.advanceTimersByTimeAsync(1000)
  await save('e')
  expect(downloads).toEqual([
    ['a', 0],
    ['b', 500],
    ['c', 1000],
    ['d', 1500],
    ['e', 2100],
  ])
})
