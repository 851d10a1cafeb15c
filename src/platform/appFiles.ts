// The file system of the Android and iOS apps. Which ways to read a file work differs between phones.
import type { Download, FolderEntry, PhoneFiles } from './files'
import { withTimeout } from '@/utils/tools/timing'

type Folder = PlusIoDirectoryEntry
type Entry = Folder & Pick<PlusIoFileEntry, 'file'>

const LISTING_TIMEOUT_MS = 15_000
const LONGEST_LISTING = 50
const READ_TIMEOUT_MS = 120_000
const CHUNK_SIZE = 8192

/** The host's failures are plain records, and some have no text. */
function call<Result>(failureText: string, start: (success: (result: Result) => void, fail: (failure?: { message?: string }) => void) => void) {
  return new Promise<Result>((resolve, reject) => start(resolve, failure => reject(new Error(failure?.message || failureText))))
}

const resolvePath = (path: string, failureText: string) => call<Entry>(failureText, (success, fail) => plus.io.resolveLocalFileSystemURL(path, entry => success(entry as Entry), fail))

function localAddressOf(path: string) {
  return /^(?:file:\/\/|\/)/.test(path) ? path : plus.io.convertLocalFileSystemURL(path)
}

function splitPath(path: string) {
  const parts = path.replace(/\\/g, '/').split('/').filter(Boolean)
  if (!parts.length)
    throw new Error(`无效目录: ${path}`)
  return parts
}

async function ensureDirectory(path: string) {
  const [first, ...rest] = splitPath(path)
  let folder: Folder = await resolvePath(first, `无法访问 ${first}`)
  let reached = first
  for (const name of rest) {
    reached += `/${name}`
    const parent = folder
    folder = await call<Folder>(`创建目录失败: ${reached}`, (success, fail) => parent.getDirectory(name, { create: true } as never, success, fail))
  }
  return folder
}

/** Some phones hand a long folder over in pieces, and some give the same piece again and again. */
async function listDirectoryEntries(folder: Folder) {
  const reader = folder.createReader()
  const found = new Map<string, FolderEntry>()
  for (let round = 0; round < LONGEST_LISTING; round++) {
    const reading = call<Entry[]>('读取目录失败', (success, fail) => reader.readEntries(entries => success([...entries as unknown as Entry[]]), fail))
    const entries = await withTimeout(reading, LISTING_TIMEOUT_MS, () => new Error('读取目录超时'))
    const { size } = found
    entries.forEach(({ name = '', isDirectory }) => found.set(`${!!isDirectory} ${name}`, { name, isFolder: !!isDirectory }))
    if (found.size === size)
      break
  }
  return [...found.values()]
}

async function readFileByHttpGet(url: string) {
  let task: UniApp.RequestTask | undefined
  const answer = new Promise<UniApp.RequestSuccessCallbackResult>((success, fail) => {
    task = uni.request({ url, responseType: 'arraybuffer', success, fail })
  })
  const { statusCode, data } = await withTimeout(answer, READ_TIMEOUT_MS, () => {
    task?.abort()
    return new Error(`读取文件超时(${READ_TIMEOUT_MS}ms)`)
  })
  // A local file has no status.
  if (statusCode !== 200 && statusCode !== 0)
    throw new Error(`HTTP ${statusCode}`)
  return new Uint8Array(data as ArrayBuffer)
}

async function readFileAsDataUrl(entry: Entry) {
  const file = await call<PlusIoFile>('打开固件文件失败', (success, fail) => entry.file(success, fail))
  const text = await new Promise<string>((resolve, reject) => {
    const reader = new (plus.io as unknown as { FileReader: new () => PlusIoFileReader }).FileReader()
    reader.onload = () => resolve(reader.result ?? '')
    reader.onerror = () => reject(new Error('读取文件失败'))
    reader.readAsDataURL(file)
  })
  const base64 = text.split(',')[1]
  if (!base64)
    throw new Error('读取固件失败：DataURL 为空')
  return new Uint8Array(uni.base64ToArrayBuffer(base64))
}

async function keepFile(temporaryPath: string, path: string) {
  const [name, ...folders] = splitPath(path).reverse()
  const folder = await ensureDirectory(folders.reverse().join('/'))
  // The system copies over nothing.
  await new Promise<unknown>(done => folder.getFile(name, {} as never, file => (file as unknown as Entry).remove(done, done), done))
  const file = await resolvePath(temporaryPath, `文件不存在: ${temporaryPath}`)
  return call('保存文件失败', (success, fail) => file.copyTo(folder as never, name, success, fail))
}

const readFileEntry = (entry: Entry) => readFileByHttpGet(entry.toLocalURL() || entry.fullPath!).catch(() => readFileAsDataUrl(entry))

async function findFileEntry(path: string) {
  const [name, ...folders] = splitPath(path).reverse()
  const folder = `${path.startsWith('/') ? '/' : ''}${folders.reverse().join('/')}/`
  const entry = await resolvePath(folder, `目录不存在: ${folder}`)
  return call<Entry>(`固件文件不存在: ${path}`, (success, fail) => entry.getFile(name, {} as never, file => success(file as unknown as Entry), fail))
}

async function readResolved(path: string) {
  const entry = await resolvePath(path, `路径不存在: ${path}`).catch(() => resolvePath(localAddressOf(path), `固件文件不存在: ${path}`))
  if (entry.isDirectory)
    throw new Error(`不是文件: ${path}`)
  return readFileEntry(entry)
}

/** Through Java's channels: of all its ways to read, this one returns the bytes instead of filling an array, which can't cross over. */
async function readOnAndroid(path: string) {
  if (plus.os.name !== 'Android')
    throw new Error('非 Android 环境')
  const invoke = (target: any, method: string, ...args: unknown[]) => plus.android.invoke(target, method, ...args)
  const stream = plus.android.newObject('java.io.FileInputStream', decodeURI(localAddressOf(path).replace(/^file:\/\//, '')))
  const channel = invoke(stream, 'getChannel')
  const buffer = invoke('java.nio.ByteBuffer', 'allocate', CHUNK_SIZE)
  const bytes: number[] = []
  try {
    for (let count = invoke(channel, 'read', buffer); count > 0; count = invoke(channel, 'read', buffer)) {
      bytes.push(...(invoke(buffer, 'array') as number[]).slice(0, count))
      invoke(buffer, 'clear')
    }
  }
  finally {
    invoke(stream, 'close')
  }
  return Uint8Array.from(bytes)
}

function download(url: string, filename: string): Download {
  let task: PlusDownloaderDownload | undefined
  const outcome = new Promise<{ statusCode: number, filePath: string }>((resolve) => {
    task = plus.downloader.createDownload(url, { filename }, (finished, statusCode) => resolve({ statusCode, filePath: finished.filename || filename }))
    task.start()
  })
  return { outcome, abort: () => task?.abort() }
}

export const appFiles: PhoneFiles = {
  documents: '_doc',
  makeFolder: ensureDirectory,
  unzip: (archive, folder) => call<void>('固件包解压失败', (success, fail) => plus.zip.decompress(archive, folder, () => success(), fail)),
  list: async folder => listDirectoryEntries(await resolvePath(`${folder}/`, `目录不存在: ${folder}`)),
  async removeFolder(path) {
    const folder = await resolvePath(`${path}/`, `目录不存在: ${path}`)
    return call(`删除目录失败: ${path}`, (success, fail) => folder.removeRecursively(success, fail))
  },
  keep: keepFile,
  readers: {
    folder: path => findFileEntry(path).then(readFileEntry),
    request: path => readFileByHttpGet(localAddressOf(path)),
    entry: readResolved,
    android: readOnAndroid,
  },
  download,
}
