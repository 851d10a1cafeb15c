import { ecb } from '@noble/ciphers/aes'
import { utf8Bytes } from '@/utils/utf8'

/** The id of a share link as hexadecimal digits, which only the back end's pages can read. The empty text when there is no key. */
export function Encrypt(text: string) {
  try {
    const key = utf8Bytes(import.meta.env.VITE_SHARE_LINK_KEY)
    return Array.from(ecb(key).encrypt(utf8Bytes(text)), byte => byte.toString(16).padStart(2, '0')).join('')
  }
  catch (failure) {
    console.error('加密失败:', failure)
    return ''
  }
}
