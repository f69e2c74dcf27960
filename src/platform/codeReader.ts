import { prepareZXingModule, readBarcodes, type ReadInputBarcodeFormat } from 'zxing-wasm/reader'
import reader from 'zxing-wasm/reader/zxing_reader.wasm?url'
import type { CodeKind, Scan } from './scanner'

prepareZXingModule({ overrides: { locateFile: () => reader } })

const formats: Record<CodeKind, ReadInputBarcodeFormat> = {
  QR_CODE: 'QRCode',
  EAN_13: 'EAN13',
  EAN_8: 'EAN8',
  UPC_A: 'UPCA',
  UPC_E: 'UPCE',
  CODE_128: 'Code128',
  CODE_39: 'Code39',
  CODE_93: 'Code93',
  CODABAR: 'Codabar',
  ITF: 'ITF',
  DATA_MATRIX: 'DataMatrix',
  PDF_417: 'PDF417',
}

/** The first code in the picture that is of one of these kinds. */
export async function readCode(picture: ImageData, kinds: readonly CodeKind[]): Promise<Scan | undefined> {
  const [code] = await readBarcodes(picture, { formats: kinds.map((kind) => formats[kind]), maxNumberOfSymbols: 1 })
  // a variant such as "QRCodeModel2" counts as the kind it belongs to
  const kind =
    code && (kinds.find((one) => formats[one] === code.format) ?? kinds.find((one) => formats[one] === code.symbology))
  return kind && { text: code.text, kind }
}
