import { readFileSync } from 'node:fs'
import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader'
import QrCode from './QrCode.vue'

/** Records the pixels that are drawn, since the test's browser cannot draw. */
function watchCanvas() {
  let painted = { width: 0, height: 0, data: new Uint8ClampedArray() }
  vi.spyOn(HTMLCanvasElement.prototype, 'toDataURL').mockReturnValue('data:image/png;base64,')
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockImplementation(function (this: HTMLCanvasElement) {
    const pen = {
      fillStyle: '',
      fillRect: (x: number, y: number, width: number, height: number) => {
        const size = this.width
        if (width === size) painted = { width: size, height: size, data: new Uint8ClampedArray(size * size * 4) }
        const colour = pen.fillStyle === '#ffffff' ? [255, 255, 255, 255] : [0, 0, 0, 255]
        for (let row = y; row < y + height; row++)
          for (let column = x; column < x + width; column++) painted.data.set(colour, (row * size + column) * 4)
      },
    }
    return pen as never
  })
  return () => readBarcodes(painted as ImageData)
}

it('draws a code that reads as its text, and nothing for an empty text', async () => {
  const reader = readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm')
  void prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(reader).buffer } })
  const read = watchCanvas()
  const val = ref('')
  const onResult = vi.fn()
  createApp(() => h(QrCode, { val: val.value, codeSize: 160, onResult })).mount(document.createElement('main'))
  expect([await read(), onResult.mock.calls]).toEqual([[], []])

  val.value = '减脂50%&塑形+ https://club.example/sign?id=1'
  await nextTick()
  expect(await read()).toMatchObject([{ text: val.value, ecLevel: 'H' }])
  expect(onResult).toHaveBeenCalledWith('data:image/png;base64,')
})
