import type { Encrypt, FirmwarePayload } from './image'
import type { T1OtaTask } from './task'
import type { PhoneFiles } from '#phone/files'
import { withoutQuery } from '@/utils/route'
import { downloadFile, phoneFiles } from '#phone/files'
import { fileStep, readFirmwareFile, runDownload } from '../files'
import { assertNotStopped, pauseTask } from '../task'
import { BODY_OFFSET, buildDfuMeta } from './image'
import { logT1Ota } from './log'
import { describeError, reportPhase } from './task'

/** Each step of getting the package, and the percentage that it stands for. Those without one are only logged. */
const STEPS = {
  download_start: ['开始下载固件', 10],
  download_done: ['下载完成', 30],
  bin_direct: ['单 bin 文件，跳过解压'],
  extract_start: ['解压固件 zip', 40],
  extract_done: ['解压完成', 60],
  scan_start: ['扫描固件文件'],
  scan_done: ['扫描完成', 80],
  preload_start: ['预读固件'],
  preload_done: ['固件预读完成', 90],
  package_ready: ['固件包已就绪', 100],
} as const satisfies Record<string, [text: string, progress?: number]>

const AFTER_EXTRACTION_MS = 300

const isBin = (address: string) => /\.bin$/i.test(withoutQuery(address))
const nameOf = (path: string) => path.slice(path.lastIndexOf('/') + 1)

function tellStep(task: T1OtaTask, step: keyof typeof STEPS, details: object) {
  const [text, progress]: readonly [string, number?] = STEPS[step]
  logT1Ota('package', text, { step, ...details })
  if (progress)
    reportPhase(task, 'download', progress)
}

function checkStatus(statusCode: number, url: string) {
  if ([400, 403, 404].includes(statusCode))
    throw new Error(`固件下载失败(HTTP ${statusCode})，请检查固件 URL: ${withoutQuery(url)}`)
  if (statusCode !== 200)
    throw new Error(`固件下载失败 HTTP ${statusCode || 0}`)
}

/** By the runtime: to the wanted path, or wherever it likes when that path won't do. */
async function downloadByRuntime(task: T1OtaTask, url: string, target: string) {
  const { statusCode, filePath } = await runDownload(task, () => downloadFile(url, target)).catch(() => {
    assertNotStopped(task)
    return runDownload(task, () => downloadFile(url))
  }).catch((error) => {
    assertNotStopped(task)
    throw new Error(`固件下载失败：指定路径与临时路径均不可用（${describeError(error)}）`, { cause: error })
  })
  if (!filePath)
    throw new Error('固件下载失败：无临时文件')
  checkStatus(statusCode, url)
  return filePath
}

/** Gives the path of the downloaded file. */
async function downloadFirmware(task: T1OtaTask, url: string, target: string, { download }: PhoneFiles) {
  if (!download)
    return downloadByRuntime(task, url, target)
  try {
    const { statusCode, filePath } = await runDownload(task, () => download(url, target))
    checkStatus(statusCode, url)
    return filePath
  }
  catch {
    assertNotStopped(task)
    return downloadByRuntime(task, url, target).catch((error) => {
      assertNotStopped(task)
      throw new Error(`固件下载失败：App 下载与运行时下载均失败（${describeError(error)}）`, { cause: error })
    })
  }
}

const isImage = (name: string) => name.startsWith('app') || isBin(name)
const isHidden = (name: string) => name.startsWith('.') || name.includes('__MACOSX')

/** All images below a folder, in the order of the archive. */
async function findFirmwareFiles(files: PhoneFiles, folder: string): Promise<string[]> {
  const found: string[] = []
  for (const { name, isFolder } of await files.list(folder)) {
    const path = `${folder}/${name}`
    if (isHidden(name))
      continue
    if (isFolder)
      found.push(...await findFirmwareFiles(files, path))
    else if (isImage(name))
      found.push(path)
  }
  return found
}

/** Gives the path of the image for the app. */
async function unzipFirmware(task: T1OtaTask, files: PhoneFiles, archive: string, folder: string) {
  tellStep(task, 'extract_start', { zip: archive, target: folder })
  await fileStep(task, '创建解压目录', () => files.makeFolder(folder))
  await fileStep(task, '解压固件', () => files.unzip(archive, folder))
  tellStep(task, 'extract_done', { target: folder })
  await pauseTask(task, AFTER_EXTRACTION_MS)

  tellStep(task, 'scan_start', { target: folder })
  const paths = await fileStep(task, '扫描固件文件', () => findFirmwareFiles(files, folder))
  // The other images of an archive are not for the app to write.
  const path = paths.find(path => nameOf(path).startsWith('app')) ?? paths[0]
  if (!path)
    throw new Error(`解压后未找到固件(app* 或 .bin)，目录 ${folder}`)
  tellStep(task, 'scan_done', { count: 1, paths: [path] })
  return path
}

async function preloadFirmware(task: T1OtaTask, files: PhoneFiles, path: string, encrypt: Encrypt): Promise<FirmwarePayload> {
  tellStep(task, 'preload_start', { path })
  const bytes = await readFirmwareFile(task, files, path)
  if (bytes.length < BODY_OFFSET)
    throw new Error(`固件过小(${bytes.length}B)，需为 T1 DFU 包(≥${BODY_OFFSET}B): ${path}`)
  const dfuMeta = buildDfuMeta(bytes, encrypt)
  tellStep(task, 'preload_done', { path, size: bytes.length })
  return { path, bytes, dfuMeta }
}

async function downloadAndPrepareFirmware(task: T1OtaTask, encrypt: Encrypt): Promise<FirmwarePayload> {
  const url = task.options.firmwareUrl
  const files = phoneFiles()
  if (!files)
    throw new Error('当前环境无法读取固件文件')
  const base = `${files.documents}/watch_ota`
  const now = Date.now()
  const target = `${base}/firmware_${now}.${isBin(url) ? 'bin' : 'zip'}`

  reportPhase(task, 'download', 0, 'started')
  await fileStep(task, '创建固件目录', () => files.makeFolder(base))
  tellStep(task, 'download_start', { url: withoutQuery(url), target })
  const file = await downloadFirmware(task, url, target, files)
  tellStep(task, 'download_done', { path: file })

  const isSingle = isBin(url) || isBin(file)
  if (isSingle)
    tellStep(task, 'bin_direct', { path: file })
  const path = isSingle ? file : await unzipFirmware(task, files, file, `${base}/unzip_${now}`)

  const payload = await preloadFirmware(task, files, path, encrypt)
  tellStep(task, 'package_ready', { count: 1, totalBytes: payload.bytes.length, paths: [path] })
  return payload
}

/**
 * Everything that can go wrong with the package does so here, while the watch still works as usual. One that is half upgraded
 * doesn't, and may be away from any network, or its package withdrawn: it gets the image that an earlier run has left on the phone.
 */
export async function prepareFirmware(task: T1OtaTask, encrypt: Encrypt, keptImage?: string) {
  try {
    return await downloadAndPrepareFirmware(task, encrypt)
  }
  catch (error) {
    assertNotStopped(task)
    const files = phoneFiles()
    if (!files || !keptImage)
      throw error
    logT1Ota('package', '下载失败，改用手机上的固件', { path: keptImage })
    return preloadFirmware(task, files, keptImage, encrypt).catch(() => {
      assertNotStopped(task)
      throw error
    })
  }
}
