import type { OtaTask } from './task'
import type { Download, PhoneFiles } from '#phone/files'
import { assertNotStopped, callInTask, waitInTask } from './task'

const TIMEOUT_MS = 120_000

/** A file operation, named for the user in case it never ends. */
export function fileStep<Result>(task: OtaTask, label: string, work: () => Promise<Result>) {
  return callInTask(task, work, {
    ms: TIMEOUT_MS,
    atLimit: () => {
      throw new Error(`${label}超时(${TIMEOUT_MS}ms)`)
    },
  })
}

export function runDownload(task: OtaTask, begin: () => Download) {
  const download = begin()
  let isDone = false
  return waitInTask<Awaited<Download['outcome']>>(task, (resolve, reject) => {
    download.outcome.finally(() => isDone = true).then(resolve, reject)
    return () => isDone || download.abort()
  }, {
    ms: TIMEOUT_MS,
    atLimit: () => {
      throw new Error(`固件下载超时(${TIMEOUT_MS}ms)`)
    },
  })
}

/** The next way is tried when one fails. */
export async function readFirmwareFile(task: OtaTask, { readers }: PhoneFiles, path: string) {
  let failure: unknown
  for (const [strategy, read] of Object.entries(readers)) {
    try {
      return await fileStep(task, '读取固件文件', () => read(path))
    }
    catch (error) {
      assertNotStopped(task)
      console.warn('[OTA] 读取固件失败', { strategy, error })
      failure = error
    }
  }
  throw failure ?? new Error(`读取固件失败: ${path}`)
}
