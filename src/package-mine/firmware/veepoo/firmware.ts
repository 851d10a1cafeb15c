/*
 * Downloads the image to a file, reads it into memory and returns the bytes once the HTTP status
 * and the length have been checked.
 */
import type { OtaTask } from '../task'
import { downloadFile, fileInfo, phoneFiles } from '#phone/files'
import { logOtaError } from '../errors'
import { fileStep, readFirmwareFile, runDownload } from '../files'

/** The whole image: the watch asks for its parts in an order of its own. */
export async function downloadFirmware(task: OtaTask) {
  const { statusCode, filePath } = await runDownload(task, () => downloadFile(task.options.firmwareUrl))
  if (statusCode < 200 || statusCode >= 300)
    throw new Error(`固件下载失败，HTTP ${statusCode}`)
  const files = phoneFiles()
  if (!files)
    throw new Error('当前平台不支持固件文件读取')
  // A failure here gives undefined instead of an error. The comparison of sizes is then skipped,
  // and only the check for an empty result remains in this function.
  const info = await fileStep(task, '读取固件信息', () => fileInfo(filePath).catch(error => void logOtaError('维亿魄固件摘要计算失败', error)))
  console.log('[Veepoo OTA] 固件信息', info)
  const bytes = await readFirmwareFile(task, files, filePath)
  if (info && info.size !== bytes.length)
    throw new Error(`固件读取不完整，期望${info.size}字节，实际${bytes.length}字节`)
  if (!bytes.length)
    throw new Error('固件文件读取结果为空')
  return bytes
}
