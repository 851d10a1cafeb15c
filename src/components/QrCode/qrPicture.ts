import qrcode from 'qrcode-generator'
import { utf8Bytes } from '@/utils/utf8'

const MODULE_PIXELS = 6

/** How much of a code may be dirty or covered: 15 % or 30 %. */
export type QrLevel = 'M' | 'H'

/** A data address of the text's QR code with its white margin; empty when no code can hold the text. */
export function qrPicture(text: string, level: QrLevel = 'M') {
  try {
    const code = qrcode(0, level)
    // The library takes each character for one byte.
    code.addData(String.fromCharCode(...utf8Bytes(text)))
    code.make()
    return code.createDataURL(MODULE_PIXELS)
  }
  catch (error) {
    console.warn('二维码生成失败', error)
    return ''
  }
}
