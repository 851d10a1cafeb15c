/*
 * Keeps one document through a stubbed file-system manager whose disk is a set of paths, then
 * forgets twice.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { forgetDocuments, keepDocument } from './documents'

afterEach(() => void vi.unstubAllGlobals())

it('forgets what it has kept', async () => {
  const files = new Set<string>()
  const manager = {
    mkdir: ({ success }: any) => success(),
    saveFile: ({ filePath, success }: any) => success(files.add(filePath)),
    // Like a real folder, it fails when nothing is there, so the second `forgetDocuments` passes
    // only because that failure is swallowed.
    rmdir: ({ dirPath, recursive, success, fail }: any) => recursive && files.size ? success([...files].forEach(path => path.startsWith(`${dirPath}/`) && files.delete(path))) : fail({ errMsg: 'rmdir:fail' }),
  }
  vi.stubGlobal('uni', { getFileSystemManager: () => manager, env: { USER_DATA_PATH: 'wxfile://usr' } })
  expect(await keepDocument('wxfile://tmp/1', '血脂报告.pdf')).toBe([...files][0])
  await forgetDocuments()
  expect(files.size).toBe(0)
  await forgetDocuments()
})
