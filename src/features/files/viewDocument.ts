import { documentTypeOf } from '@/domain/archive/documentTypes'
import { toast } from '@/utils/toast'
import { getPhoneProfile } from '#phone/profile'
import { documentAddressOf, openDocument } from './documents'
import { openPreview } from './preview'

/**
 * Shows a document in the phone's viewer, or else in the preview service, which is all that a browser has.
 * Only an address that leads nowhere is told to the user.
 */
export async function viewDocument(text: string | null | undefined, fileType = documentTypeOf(text)) {
  const address = documentAddressOf(text)
  if (!address)
    return toast('文件地址无效')
  if (getPhoneProfile().uniPlatform === 'web')
    return openPreview(address)
  await openDocument(address, { fileType }).catch((failure) => {
    console.warn('文件无法打开，改用在线预览', failure)
    openPreview(address)
  })
}
