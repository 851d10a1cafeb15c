export type Bytes = Uint8Array | ArrayBuffer | readonly number[]

/** The form in which frames travel through the app and to the back end: "01 AB". */
export function bytesToHex(bytes: Bytes) {
  return Array.from(new Uint8Array(bytes as ArrayBuffer), byte => byte.toString(16).padStart(2, '0')).join(' ').toUpperCase()
}

/** Ignores white space and letter case. Throws for anything but whole bytes. */
export function hexToBytes(text: string) {
  const digits = text.replace(/\s/g, '')
  if (digits.length % 2)
    throw new Error('十六进制字符串长度必须为偶数')
  if (/[^\da-f]/i.test(digits))
    throw new Error('十六进制字符串含有无效字符')
  return Uint8Array.from(digits.match(/../g) ?? [], pair => Number.parseInt(pair, 16))
}
