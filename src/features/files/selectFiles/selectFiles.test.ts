/*
 * Runs the selectors against a simulated phone and checks which files come back, which toasts
 * appear and which requests were sent. `host` supplies the picked pictures and their sizes and
 * records the traffic, while `givePhone` replaces single `uni` calls where a test needs its own
 * picker. Each test starts signed in and ends with the stubbed globals restored.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { BrowserFileSelector } from './BrowserFileSelector'
import { FileSelector } from './FileSelector'
import { ImageFileSelector } from './ImageFileSelector'
import { MessageFileSelector } from './MessageFileSelector'
import { SystemFileSelector } from './SystemFileSelector'

/**
 * 10 × 1024 × 1024 bytes, shown as 10MB in the messages; it applies where a test gives no
 * `maxSize`, or 0.
 */
const LIMIT = 10485760
const WRONG_TYPE = '请上传 .jpg,.jpeg,.png,.gif,.webp,.bmp,.svg 格式的文件'

/**
 * Spreads the current `uni`, so that calls which are not named keep working.
 */
const givePhone = (calls: Record<string, (options: any) => unknown>) => vi.stubGlobal('uni', { ...uni, ...calls })

beforeEach(() => void signInAs(FATHER))
afterEach(() => void vi.unstubAllGlobals())

// A size equal to the limit passes. Size is checked before type, so the oversized `.heic` gets the
// size message. A path without a dot counts as a picture, but in `/a.b/photo` the text after the
// last dot is `b/photo`, which is not in the list.
it.each([
  ['/tmp/IMG.JPG', LIMIT, undefined],
  ['/tmp/photo', 1, undefined],
  ['/tmp/a.heic', LIMIT + 1, '图片大小不能超过10MB'],
  ['/tmp/a.heic', 1, WRONG_TYPE],
  ['/a.b/photo', 1, WRONG_TYPE],
])('a picture %s of %i bytes decides the whole choice: %s', async (path, size, refusal) => {
  Object.assign(host, { chosenImages: ['/tmp/fine.png', path], fileSizes: { [path]: size } })
  // Both zeros fall back to the defaults, hence the count of 9 below, and the `heic` given here is
  // overridden.
  const files = await ImageFileSelector.select({ maxSize: 0, maxCount: 0, types: ['heic'] })
  expect([files.map(file => file.path), toastTexts()]).toEqual(refusal ? [[], [refusal]] : [host.chosenImages, []])
  expect([host.imageChoosers[0].count, host.requests]).toEqual([9, []])
})

// A bare `chooseImage:fail` counts as a cancel too; of these, only the denied permission is told
// to the user.
it.each([
  ['chooseImage:fail cancel', []],
  ['chooseImage:fail', []],
  ['chooseImage:fail User cancelled', []],
  ['chooseImage:fail auth deny', ['选择图片失败']],
])('gives no picture after "%s"', async (errMsg, toasts) => {
  givePhone({ chooseImage: vi.fn().mockRejectedValue({ errMsg }) })
  expect([await ImageFileSelector.select(), toastTexts()]).toEqual([[], toasts])
})

it('uploads what was picked, in the part "file"', async () => {
  expect(await ImageFileSelector.select({ autoUpload: true })).toEqual([{ path: expect.stringMatching(/uploaded.*png$/), name: 'photo.png', size: 1024, uploaded: true }])
  expect([host.requests[0].name, host.loading]).toEqual(['file', undefined])
})

it('changes no file when one upload fails, and rejects only without a text for that', async () => {
  host.intercept = () => host.requests.length % 2 ? undefined : envelope({ code: 500, msg: '存储已满' })
  host.chosenImages = ['/tmp/a.png', '/tmp/b.png']
  // One successful upload changes nothing, because paths are set only after all uploads have
  // succeeded.
  expect([await ImageFileSelector.select({ autoUpload: true }), toastTexts().pop()]).toEqual([[], '存储已满'])

  const files = await ImageFileSelector.select()
  // Without a `failureText` the failure is thrown on instead of being shown.
  await expect(new ImageFileSelector().upload(files)).rejects.toBe('存储已满')
  expect([files.map(file => file.path), files.some(file => file.uploaded), host.loading]).toEqual([host.chosenImages, false, undefined])
})

it.each([
  ['报告.PDF', 1, []],
  ['报告.exe', 1, ['请上传 .pdf 格式的文件']],
  ['报告.pdf', LIMIT + 1, ['文件大小超出10MB']],
])('in a browser checks %s of %i bytes by its own name, and uploads it', async (name, size, toasts) => {
  // A blob address carries no extension, so the type comes from `name`, in lower case: `报告.PDF`
  // passes as `pdf`.
  givePhone({ chooseFile: async () => ({ tempFiles: [{ path: 'blob:https://app.example/1f', name, size }] }) })
  const files = await new BrowserFileSelector({ types: FileSelector.PDFTypes, autoUpload: true }).select()
  expect([files.map(file => file.path), toastTexts()]).toEqual([toasts.length ? [] : [expect.stringContaining('uploaded')], toasts])
})

it('refuses a chat file over the limit, and tells where there are no chats', async () => {
  // No `chooseMessageFile` has been stubbed yet, so this call accounts for the first, general
  // toast.
  await MessageFileSelector.select()
  givePhone({ chooseMessageFile: ({ success }) => success({ tempFiles: [{ path: '/tmp/a.pdf', name: 'a.pdf', size: 2049 }] }) })
  expect([await MessageFileSelector.select({ maxSize: 2048 }), toastTexts()]).toEqual([[], ['选择文件失败', '文件大小不能超过2KB']])
})

it.each([[undefined, 'doc,docx,xls,xlsx,pdf'], [['png', 'pdf'], 'pdf'], [[], '']])('asks the chooser page for %j as "%s", and takes its files as uploaded', async (types, asked) => {
  // A zip over the limit still comes back, as this selector's own `select` runs neither check.
  const file = { path: '/files/1.zip', name: '1.zip', size: LIMIT + 1 }
  const navigateTo = vi.fn(({ events }) => events.complete([file]))
  givePhone({ navigateTo })
  expect(await SystemFileSelector.select({ types, maxCount: 2 })).toEqual([{ ...file, uploaded: true }])
  expect(decodeURIComponent(navigateTo.mock.calls[0][0].url)).toBe(`/setting/pages/chooseSystemFile/chooseSystemFile?maxCount=2&maxSize=${LIMIT}&types=${asked}`)
})

it('gives no file when the chooser page does not open', async () => {
  // The failed navigation rejects the promise, which this selector turns into an empty list
  // without a toast.
  host.navigationFailure = 'limit exceed'
  expect([await SystemFileSelector.select(), toastTexts()]).toEqual([[], []])
})
