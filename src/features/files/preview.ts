import { encodeBase64 } from '@/utils/base64'
import { documentPreviewHost } from '@/utils/editions'
import { buildUrl, openWebPage } from '@/utils/route'
import { toast } from '@/utils/toast'

/** The web page that shows a stored PDF, office file or picture. */
export const previewLinkOf = (address: string) => buildUrl(`${documentPreviewHost}/onlinePreview`, { url: encodeBase64(address) })

export function openPreview(address: string | null | undefined) {
  if (address)
    openWebPage(previewLinkOf(address))
  else
    toast('文件地址无效')
}
