import { afterEach, expect, it, vi } from 'vitest'
import { phoneFiles } from './files'

const CONTENT = Uint8Array.of(1, 2, 3)
/**
 * The bytes of `CONTENT` again, so that a reader going through a data URL must end at the same
 * array as one that gets a buffer.
 */
const BASE64 = 'AQID'

afterEach(() => void vi.unstubAllGlobals())

/** The app host's file system with "_doc/fw/app.bin". `listings` are the rounds in which it hands a folder over. */
function stubApp({ canRequest = true, listings = [['app.bin', 'sub/']] }: { canRequest?: boolean, listings?: string[][] } = {}) {
  const file = { name: 'app.bin', isFile: true, toLocalURL: () => 'file:///doc/fw/app.bin', file: (success: (file: object) => void) => success({}) }
  const folder = (path: string): object => ({
    name: path,
    isDirectory: true,
    getDirectory: (name: string, _: object, success: (entry: object) => void) => success(folder(`${path}/${name}`)),
    // The failure carries an empty message, so the text expected for "other.bin" has to come from
    // the reader itself.
    getFile: (name: string, _: object, success: (entry: object) => void, fail: (failure: object) => void) => name === 'app.bin' ? success(file) : fail({ message: '' }),
    createReader() {
      // A copy for each reader, as `shift` would otherwise use up the rounds for the next one.
      // Once they are spent, it hands over empty lists.
      const rounds = [...listings]
      // A trailing slash marks a folder: "sub/" becomes the entry "sub" with `isDirectory` true.
      return { readEntries: (success: (entries: object[]) => void) => success((rounds.shift() ?? []).map(name => ({ name: name.replace('/', ''), isDirectory: name.endsWith('/') }))) }
    },
  })
  class FileReader {
    result = `data:application/octet-stream;base64,${BASE64}`
    onload?: () => void
    /**
     * Fires after the running code has ended, so a handler set just after this call is still
     * reached.
     */
    readAsDataURL = () => queueMicrotask(() => this.onload?.())
  }
  vi.stubGlobal('plus', {
    os: { name: 'iOS' },
    io: {
      FileReader,
      convertLocalFileSystemURL: (path: string) => `/${path}`,
      // The path alone decides: one ending in "app.bin" is the file, one with "gone" fails, and
      // any other is a folder.
      resolveLocalFileSystemURL: (path: string, success: (entry: object) => void, fail: (failure: object) => void) =>
        path.endsWith('app.bin') ? success(file) : path.includes('gone') ? fail({}) : success(folder(path)),
    },
  })
  vi.stubGlobal('uni', {
    request: ({ success, fail }: any) => canRequest ? success({ statusCode: 0, data: CONTENT.buffer }) : fail({ errMsg: 'request:fail' }),
    base64ToArrayBuffer: (text: string) => Uint8Array.from(atob(text), character => character.charCodeAt(0)).buffer,
  })
  return phoneFiles()!
}

it.each([true, false])('reads a file of the app, with requests for local files: %s', async (canRequest) => {
  const { readers } = stubApp({ canRequest })
  const read = (name: string) => readers[name]('_doc/fw/app.bin').catch(error => error.message)
  expect([await read('folder'), await read('entry')]).toEqual([CONTENT, CONTENT])
  // The refusal is a record with `errMsg` but no `message`, hence undefined from the `catch`
  // above.
  expect(await read('request')).toEqual(canRequest ? CONTENT : undefined)
  expect(await read('android')).toBe('非 Android 环境')
  await expect(readers.folder('_doc/fw/other.bin')).rejects.toThrow('固件文件不存在: _doc/fw/other.bin')
})

it('lists a folder once, however the phone hands it over', async () => {
  // Rounds overlap, and "b" and "c" must come out once. The third round brings only "c", which is
  // known by then, and that ends the listing before the fourth is asked for.
  const { list, makeFolder } = stubApp({ listings: [['a', 'b/'], ['b/', 'c'], ['c'], ['never asked for']] })
  await makeFolder('_doc/fw/new')
  expect(await list('_doc/fw')).toEqual([{ name: 'a', isFolder: false }, { name: 'b', isFolder: true }, { name: 'c', isFolder: false }])
  await expect(list('_doc/gone')).rejects.toThrow('目录不存在: _doc/gone')
})

it('works through the file-system manager where there is one, and has nothing in a browser', async () => {
  const manager = {
    mkdir: ({ dirPath, success, fail }: any) => dirPath === 'old' ? fail({ errMsg: 'mkdir:fail file already exists old' }) : dirPath === 'full' ? fail({ errMsg: 'mkdir:fail no space' }) : success({}),
    readdir: ({ success }: any) => success({ files: ['app.bin', 'sub'] }),
    // Only the full path "fw/sub" is a folder, so `list` must put the folder before each name when
    // it asks.
    stat: ({ path, success }: any) => success({ stats: { isDirectory: () => path === 'fw/sub' } }),
    readFile: ({ success }: any) => success({ data: CONTENT.buffer }),
  }
  vi.stubGlobal('uni', { getFileSystemManager: () => manager, env: { USER_DATA_PATH: 'wxfile://usr' } })
  const { documents, makeFolder, list, readers } = phoneFiles()!
  await makeFolder('old')
  await expect(makeFolder('full')).rejects.toThrow('no space')
  expect([documents, await list('fw'), await readers.readFile('fw/app.bin')]).toEqual(['wxfile://usr', [{ name: 'app.bin', isFolder: false }, { name: 'sub', isFolder: true }], CONTENT])

  vi.stubGlobal('uni', {})
  expect(phoneFiles()).toBeUndefined()
})
