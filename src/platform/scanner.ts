import { layOver } from './layers'
import { toastAboutApp } from './overlays'

const barCodes = ['EAN_13', 'EAN_8', 'UPC_A', 'UPC_E', 'CODE_128', 'CODE_39', 'CODE_93', 'CODABAR', 'ITF'] as const
const usualKinds = ['QR_CODE', ...barCodes] as const
export const everyKind = [...usualKinds, 'DATA_MATRIX', 'PDF_417'] as const
export type CodeKind = (typeof everyKind)[number]

export interface Scan {
  text: string
  kind: CodeKind
}

/**
 * The code that the person held before the camera or, in a browser, typed; a typed one counts as a QR code.
 * Undefined when the scanner was left without one. It opens without a camera too.
 */
export async function scanCode({ kinds = usualKinds }: { kinds?: readonly CodeKind[] } = {}) {
  try {
    const view = await import('./ScannerView.vue')
    return await layOver<Scan>(view.default, { kinds })
  } catch (error) {
    console.error('the scanner did not come', error)
    toastAboutApp('网络异常，请重试')
    return undefined
  }
}
