import qrcode from 'qrcode-generator'

const MODULE_PIXELS = 6

/** The library takes each character for one byte. */
function utf8Bytes(text: string) {
  return encodeURIComponent(text).replace(/%(..)/g, (_, hex) => String.fromCharCode(Number.parseInt(hex, 16)))
}

/** A data address of the text's QR code with its white margin; empty when no code can hold the text. */
export function qrPicture(text: string) {
  try {
    const code = qrcode(0, 'M')
    code.addData(utf8Bytes(text))
    code.make()
    return code.createDataURL(MODULE_PIXELS)
  }
  catch (error) {
    console.warn('二维码生成失败', error)
    return ''
  }
}
