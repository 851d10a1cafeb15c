import { documentPreviewHost } from '@/utils/editions'
import { buildUrl, openWebPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { utf8Bytes } from '@/utils/utf8'

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/'

/** Of the text's UTF-8 bytes, with padding. WeChat has no `btoa`. */
export function encodeBase64(text: string) {
  const bits = Array.from(utf8Bytes(text), byte => byte.toString(2).padStart(8, '0')).join('')
  const letters = (bits.match(/.{1,6}/g) ?? []).map(six => ALPHABET[Number.parseInt(six.padEnd(6, '0'), 2)]).join('')
  return letters.padEnd(Math.ceil(letters.length / 4) * 4, '=')
}

/** The web page that shows a stored PDF, office file or picture. */
export const previewLinkOf = (address: string) => buildUrl(`${documentPreviewHost}/onlinePreview`, { url: encodeBase64(address) })

export function openPreview(address: string | null | undefined) {
  if (address)
    openWebPage(previewLinkOf(address))
  else
    toast('文件地址无效')
}
