// The web page in which the user picks and uploads files of the phone. Its addresses hold the token: never log them.
import type { PageQuery } from '@/utils/route'
import { envConfig } from '@/utils/envConfig'
import { buildUrl } from '@/utils/route'
import { storage } from '@/utils/storage'
import { isAndroid } from '@/utils/tools/system'

/** A file that the hosted page has stored. Its address is `url` or `path`. */
export interface PostedFile { url?: string, path?: string, name: string, size: number }

const addressWith = (query: object) => buildUrl(`${envConfig.getWebHost()}pages/mini/chooseSystemFile/index`, query)

export const pdfChooserAddress = () => addressWith({ token: storage.get('token'), accept: '.pdf' })

/** Without `types` it takes any file. */
export function limitedChooserAddress({ maxCount, maxSize, types = '' }: PageQuery) {
  const accept = types.split(',').filter(Boolean).map(type => `.${type}`).join(',')
  // The time keeps the web view from showing a cached page.
  return addressWith({ maxCount, maxSize, accept, token: storage.get('token'), userId: storage.get('userId'), isAndroid: isAndroid(), _t: Date.now() })
}

/** The files in one message of the hosted page. */
export function filesIn(message: unknown): PostedFile[] {
  return Array.isArray(message) ? message.filter(file => file?.url || file?.path) : []
}
