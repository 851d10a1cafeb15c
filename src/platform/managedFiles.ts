/*
 * Builds the `PhoneFiles` record on uni's file-system manager. The operations go through `call`,
 * which turns a pair of callbacks into a promise and rejects with the manager's own failure
 * record; only `makeFolder` looks into that record. Where uni offers no manager, the result is
 * undefined, and `phoneFiles` passes that on.
 */
import type { PhoneFiles } from './files'

type Manager = ReturnType<typeof uni.getFileSystemManager>
interface Callbacks<Result> { success: (result: Result) => void, fail: (failure: unknown) => void }

const call = <Result = unknown>(start: (callbacks: Callbacks<Result>) => void) => new Promise<Result>((success, fail) => start({ success, fail }))

function ignoreExisting({ errMsg = '' }: { errMsg?: string }) {
  // "mkdir:fail file already exists" counts as success, while "mkdir:fail no space" goes on as an
  // `Error`. A failure without `errMsg` is thrown too, with an empty text.
  if (!/already exists/i.test(errMsg))
    throw new Error(errMsg)
}

function filesOf(manager: Manager): PhoneFiles {
  async function isFolder(path: string) {
    const { stats } = await call<{ stats: { isDirectory: () => boolean } }>(callbacks => manager.stat({ path, ...callbacks } as never))
    return stats.isDirectory()
  }

  return {
    documents: (uni as { env?: { USER_DATA_PATH?: string } }).env?.USER_DATA_PATH || '_doc',
    makeFolder: dirPath => call(callbacks => manager.mkdir({ dirPath, recursive: true, ...callbacks })).catch(ignoreExisting),
    unzip: (zipFilePath, targetPath) => call(callbacks => manager.unzip({ zipFilePath, targetPath, ...callbacks })),
    async list(dirPath) {
      const { files } = await call<{ files: string[] }>(callbacks => manager.readdir({ dirPath, ...callbacks }))
      // The manager gives bare names, so each needs its own `stat`. The order stays that of
      // `readdir`, and one failing `stat` rejects the whole list.
      return Promise.all(files.map(async name => ({ name, isFolder: await isFolder(`${dirPath}/${name}`) })))
    },
    removeFolder: dirPath => call(callbacks => manager.rmdir({ dirPath, recursive: true, ...callbacks })),
    keep: (tempFilePath, filePath) => call(callbacks => manager.saveFile({ tempFilePath, filePath, ...callbacks } as never)),
    readers: {
      async readFile(filePath) {
        const { data } = await call<{ data: string | ArrayBuffer }>(callbacks => manager.readFile({ filePath, ...callbacks } as never))
        return new Uint8Array(data as ArrayBuffer)
      },
    },
  }
}

/** In WeChat and on HarmonyOS. */
export function managedFiles() {
  const manager = uni.getFileSystemManager?.()
  return manager && filesOf(manager)
}
