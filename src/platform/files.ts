// The app's own files on the phone: what it downloads for itself, not the user's pictures and documents.
import { appFiles } from './appFiles'
import { managedFiles } from './managedFiles'

export interface Download {
  /** Whatever the status: an error page is a file too. */
  outcome: Promise<{ statusCode: number, filePath: string }>
  abort: () => void
}

export interface FolderEntry {
  name: string
  isFolder: boolean
}

export interface PhoneFiles {
  /** The folder that only this app can read. */
  documents: string
  /** With all its parents. One that is there already is fine. */
  makeFolder: (folder: string) => Promise<unknown>
  /** The folder must be there. */
  unzip: (archive: string, folder: string) => Promise<unknown>
  list: (folder: string) => Promise<FolderEntry[]>
  /** With all that lies in it. Rejects when there is none. */
  removeFolder: (folder: string) => Promise<unknown>
  /** Keeps a temporary file for good, in place of an older one of that name. The folder must be there. */
  keep: (temporaryPath: string, path: string) => Promise<unknown>
  /** The ways to read a whole file, by name and the best first: not every phone can do each. */
  readers: Record<string, (path: string) => Promise<Uint8Array>>
  /** The system's downloader, beside the runtime's `downloadFile`. */
  download?: (url: string, filePath: string) => Download
}

/** Into the given file or, without one, into one that the runtime chooses. */
export function downloadFile(url: string, filePath?: string): Download {
  let task: UniApp.DownloadTask | undefined
  const outcome = new Promise<{ statusCode: number, filePath: string }>((success, fail) => {
    task = uni.downloadFile({
      url,
      ...filePath && { filePath },
      success: ({ statusCode, tempFilePath, ...answer }) => success({ statusCode, filePath: (answer as { filePath?: string }).filePath || tempFilePath }),
      fail,
    })
  })
  return { outcome, abort: () => task?.abort() }
}

/** The digest is its MD5. */
export function fileInfo(filePath: string) {
  return new Promise<{ size: number, digest?: string }>((success, fail) => uni.getFileInfo({ filePath, digestAlgorithm: 'md5', success, fail }))
}

/** Nothing in a browser. */
export function phoneFiles(): PhoneFiles | undefined {
  return typeof plus === 'undefined' ? managedFiles() : appFiles
}
