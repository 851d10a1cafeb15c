import { storageHost } from '@/utils/editions'
import { webAddressOf } from '@/utils/webAddress'
import { downloadDocument, keepDocument, showDocument } from '#phone/documents'

/** A web address, or a path on our own file host. Nothing for any other text, which might name a file of the phone. */
export function documentAddressOf(text: string | null | undefined) {
  return webAddressOf(text && /^\/(?![/\\])/.test(text) ? storageHost + text : text)
}

async function download(text: string | null | undefined) {
  const address = documentAddressOf(text)
  if (!address)
    throw new Error('文件地址无效')
  uni.showLoading({ title: '正在加载...', mask: true })
  try {
    return await downloadDocument(address)
  }
  finally {
    uni.hideLoading()
  }
}

const save = async (file: string, name: string | undefined) => name ? keepDocument(file, name) : file

/**
 * Downloads a document and shows it. It rejects without a word to the user: that is the caller's to say.
 * It gives the downloaded file, which as `keptFile` spares the next call its download. With `saveAs`, a name from `safeFileName`, the app keeps the file for good.
 */
export async function openDocument(address: string | null | undefined, { fileType, keptFile, saveAs }: { fileType?: string, keptFile?: string, saveAs?: string } = {}) {
  const file = keptFile || await save(await download(address), saveAs)
  await showDocument(file, fileType)
  return file
}
