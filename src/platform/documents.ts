import type { PhoneFiles } from './files'
import { phoneFiles } from './files'

const folderOf = ({ documents }: PhoneFiles) => `${documents}/documents`

/** Gives what `showDocument` takes: a temporary file, or in a browser the address itself. Rejects when the file can't be had. */
export async function downloadDocument(address: string) {
  let path = address
  // #ifndef H5
  const { statusCode, tempFilePath } = await uni.downloadFile({ url: address })
  if (statusCode !== 200)
    throw new Error(`下载失败：${statusCode}`)
  path = tempFilePath
  // #endif
  return path
}

/** Keeps it among the app's documents and gives its new path. Without files of its own, as in a browser, the app goes on with what it has. */
export async function keepDocument(file: string, name: string) {
  let path = file
  // #ifndef H5
  const files = phoneFiles()
  if (files) {
    const folder = folderOf(files)
    await files.makeFolder(folder)
    path = `${folder}/${name}`
    await files.keep(file, path)
  }
  // #endif
  return path
}

/** Removes all that were kept. There may be none. */
export async function forgetDocuments() {
  // #ifndef H5
  const files = phoneFiles()
  await files?.removeFolder(folderOf(files)).catch(() => {})
  // #endif
}

/** Shows it in the system's viewer, with its menu; a browser opens a new tab. Rejects when that fails. */
export async function showDocument(filePath: string, fileType?: string) {
  // #ifdef H5
  const tab = window.open(filePath)
  if (!tab)
    throw new Error('浏览器拦截了新窗口')
  tab.opener = null
  // #endif
  // #ifndef H5
  await uni.openDocument({ filePath, fileType, showMenu: true })
  // #endif
}
