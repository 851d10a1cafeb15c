// A phone with a file-system manager and no downloader of its own. Its files are gone after a reload.
import type * as Real from '@/platform/files'
import { unzipSync } from 'fflate'
import { offerControls, onPhoneReset, systemFailure } from './controls'

const stored = new Map<string, Uint8Array>()
let failures: (number | 'no connection' | 'no answer')[] = []
let temporaryFiles = 0

async function fetchFile(url: string) {
  // Each download takes one entry from the front, whatever its URL: after failDownloads(404, 'no
  // connection') the first gets the status, the second is rejected and the third goes out for
  // real.
  const failure = failures.shift()
  if (failure === 'no answer')
    return new Promise<never>(() => {})
  if (failure === 'no connection')
    throw systemFailure('downloadFile', 'connect error')
  if (failure)
    return { statusCode: failure, data: new ArrayBuffer(0) }
  const { statusCode, data } = await uni.request({ url, responseType: 'arraybuffer' })
  return { statusCode, data: data as ArrayBuffer }
}

export const downloadFile: typeof Real.downloadFile = (url, filePath = `tmp/${++temporaryFiles}`) => {
  let abort = () => {}
  const aborted = new Promise<never>((_, reject) => abort = () => reject(systemFailure('downloadFile', 'abort')))
  const finished = fetchFile(url).then(({ statusCode, data }) => {
    // Stored whatever the status, so a planned 404 leaves an empty file here and callers have to
    // look at statusCode.
    stored.set(filePath, new Uint8Array(data))
    return { statusCode, filePath }
  })
  // Aborting settles only the outcome: a request under way runs on and still stores its file. With
  // 'no answer', abort is the one way to settle it.
  return { outcome: Promise.race([finished, aborted]), abort }
}

function contentOf(path: string) {
  const bytes = stored.get(path)
  if (!bytes)
    throw systemFailure('readFile', `no such file or directory ${path}`)
  // A copy, so that a reader who changes the bytes leaves the stored file as it was.
  return bytes.slice()
}

export const fileInfo: typeof Real.fileInfo = async path => ({ size: contentOf(path).length })

const files: Real.PhoneFiles = {
  documents: 'documents',
  makeFolder: async () => {},
  async unzip(archive, folder) {
    // Folders exist only as prefixes of stored paths, so the archive's own folder entries, which
    // end in a slash, are passed over.
    Object.entries(unzipSync(contentOf(archive))).forEach(([name, bytes]) => name.endsWith('/') || stored.set(`${folder}/${name}`, bytes))
  },
  async list(folder) {
    const paths = [...stored.keys()].filter(path => path.startsWith(`${folder}/`)).map(path => path.slice(folder.length + 1).split('/'))
    // The Map keeps one entry per first segment: in folder a, the files a/b/1 and a/b/2 give one
    // folder b, and a/c gives a file c.
    return [...new Map(paths.map(([name, ...rest]) => [name, { name, isFolder: rest.length > 0 }])).values()]
  },
  removeFolder: async folder => [...stored.keys()].filter(path => path.startsWith(`${folder}/`)).forEach(path => stored.delete(path)),
  keep: async (temporaryPath, path) => void stored.set(path, contentOf(temporaryPath)),
  readers: { readFile: async path => contentOf(path) },
}

export const phoneFiles: typeof Real.phoneFiles = () => files

/** `demo.failDownloads(404)`: the next download gets this status, "no connection" or "no answer". Several are for the tries after it. */
export function failDownloads(...next: typeof failures) {
  failures = next
}

offerControls({ failDownloads })

onPhoneReset(() => {
  stored.clear()
  failures = []
  temporaryFiles = 0
})
