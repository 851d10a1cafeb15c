import qrcode from 'qrcode-generator'
import { utf8Bytes } from '@/utils/utf8'

const MODULE_PIXELS = 6

/** How much of a code may be dirty or covered: 15 % or 30 %. */
export type QrLevel = 'M' | 'H'

function encode(text: string, level: QrLevel) {
  const code = qrcode(0, level)
  // The library takes each character for one byte.
  code.addData(String.fromCharCode(...utf8Bytes(text)))
  code.make()
  return code
}

/** A data address of the text's QR code with its white margin; empty when no code can hold the text. */
export function qrPicture(text: string, level: QrLevel = 'M') {
  try {
    return encode(text, level).createDataURL(MODULE_PIXELS)
  }
  catch (error) {
    console.warn('二维码生成失败', error)
    return ''
  }
}

/** Paints the code in black, without a margin. `pixels` is how many the picture will have for each unit of length. */
export function paintQrCode(context: UniApp.CanvasContext, text: string, [x, y, size]: [x: number, y: number, size: number], level: QrLevel, pixels: number) {
  const code = encode(text, level)
  const count = code.getModuleCount()
  // On whole pixels, or grey lines would run between the squares.
  const edge = (start: number, index: number) => Math.round((start + index * size / count) * pixels) / pixels
  context.beginPath()
  for (let row = 0; row < count; row++) {
    for (let column = 0; column < count; column++) {
      if (code.isDark(row, column))
        context.rect(edge(x, column), edge(y, row), edge(x, column + 1) - edge(x, column), edge(y, row + 1) - edge(y, row))
    }
  }
  context.setFillStyle('#000000')
  context.fill()
}
