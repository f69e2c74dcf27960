import { afterEach, expect, test, vi } from 'vitest'
import { closeAllLayers, closeTopLayer } from './layers'
import { scanCode } from './scanner'

afterEach(closeAllLayers)

async function openScanner() {
  const scan = scanCode()
  const field = await vi.waitFor(() => {
    const input = document.querySelector<HTMLInputElement>('[aria-label="扫一扫"] input')
    expect(input).not.toBeNull()
    return input!
  })
  return { scan, field }
}

test('without a camera a typed code comes as a QR code, its signs untouched', async () => {
  const { scan, field } = await openScanner()
  await vi.waitFor(() => expect(document.body.textContent).toContain('相机不可用'))
  field.value = ' https://club.example/?GiftPackGoods:Open&code=a%2Bb+c \n'
  field.dispatchEvent(new Event('input'))
  field.form!.dispatchEvent(new Event('submit'))
  expect(await scan).toEqual({ text: 'https://club.example/?GiftPackGoods:Open&code=a%2Bb+c', kind: 'QR_CODE' })
  expect(document.querySelector('[aria-label="扫一扫"]')).toBeNull()
})

test.each([
  ['its cross', () => document.querySelector<HTMLElement>('[aria-label="关闭"]')!.click()],
  ['the back key', () => expect(closeTopLayer()).toBe(true)],
])('left by %s, the scanner tells nothing', async (_way, leave) => {
  const { scan } = await openScanner()
  leave()
  expect(await scan).toBeUndefined()
  expect(closeTopLayer()).toBe(false)
})

test('a camera allowed only after the scanner was left is switched off', async () => {
  const stop = vi.fn()
  let allow!: (stream: unknown) => void
  const getUserMedia = () => new Promise((resolve) => (allow = resolve))
  vi.stubGlobal('navigator', { ...navigator, mediaDevices: { getUserMedia } })
  const { scan } = await openScanner()
  closeTopLayer()
  await scan
  allow({ getTracks: () => [{ stop }] })
  await vi.waitFor(() => expect(stop).toHaveBeenCalled())
})
