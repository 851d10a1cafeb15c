/*
 * Covers the way of a photo from the picker through the size limit to its upload, both directly
 * and through usePhotoDraft. Each test starts signed in with two chosen images. The host stub
 * serves the picker, the file sizes and the upload answers, which a test changes to provoke a
 * failure.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { pickPhotos, uploadPhotos } from './photos'
import { usePhotoDraft } from './usePhotoDraft'

const LIMIT = 10485760

beforeEach(() => {
  signInAs(FATHER)
  host.chosenImages = ['/tmp/a.png', '/tmp/b.jpg']
})

// Exactly the limit still passes. One byte more in b.jpg refuses a.png as well, so the count drops
// from 2 to 0.
it.each([
  [LIMIT, false, 2, []],
  [LIMIT + 1, false, 0, ['单张图片不能超过10M']],
  [LIMIT + 1, true, 2, []],
])('with a photo of %i bytes and anySize %s picks %i', async (size, anySize, count, toasts) => {
  host.fileSizes['/tmp/b.jpg'] = size
  expect([(await pickPhotos(5, { anySize })).length, toastTexts()]).toEqual([count, toasts])
})

// The single recorded chooser belongs to the second call, because a room of 0 returns before the
// picker.
it('opens no picker without room, and says nothing of a cancel', async () => {
  host.chosenImages = []
  expect([await pickPhotos(0), await pickPhotos(2), host.imageChoosers.length, toastTexts()]).toEqual([[], [], 1, []])
})

// With undefined the measuring fails and counts as size 0, so the photo is picked.
it.each([[LIMIT + 1, []], [undefined, ['/tmp/a.png']]])('measures a photo that came without a size: %s', async (size, picked) => {
  onTestFinished(() => void vi.unstubAllGlobals())
  vi.stubGlobal('uni', {
    ...uni,
    // Without tempFilePaths the paths are taken from tempFiles, and the absent size forces a call
    // of getFileInfo.
    chooseImage: async () => ({ tempFiles: [{ path: '/tmp/a.png' }] }),
    getFileInfo: ({ success, fail }: UniApp.GetFileInfoOptions) => size ? success!({ size, errMsg: '' }) : fail!({}),
  })
  expect(await pickPhotos(1)).toEqual(picked)
})

it.each([[{ code: 500, msg: '存储已满' }, '存储已满'], [{ data: [] }, '图片上传失败']])('gives no address when one upload is answered with %j', async (answer, reason) => {
  // Only the first request gets the bad answer. The other photo is left to upload normally, yet no
  // address comes back.
  host.intercept = () => host.requests.length === 1 ? envelope(answer) : undefined
  const uploading = uploadPhotos(host.chosenImages, { maskTitle: '上传中' })
  // Checked before any await, since the mask has to be up as soon as uploadPhotos returns its
  // promise.
  expect(host.loading).toBe('上传中')
  expect([await uploading, toastTexts().pop(), host.loading]).toEqual([[], reason, undefined])
})

it('keeps a draft through a failed upload, and uploads each photo only until it is stored', async () => {
  const draft = usePhotoDraft(3)
  draft.setStored(['https://files/1.png', 'https://files/2.png'])
  draft.remove(0)
  await draft.pick()
  // One stored photo and two picked ones already fill the three places, so this path is dropped.
  draft.addLocal(['/tmp/beyond.png'])
  host.intercept = () => ({ errMsg: 'uploadFile:fail' })
  expect([await draft.upload(), draft.paths.value]).toEqual([undefined, ['https://files/2.png', '/tmp/a.png', '/tmp/b.jpg']])

  host.intercept = undefined
  host.requests = []
  const addresses = await draft.upload()
  expect(addresses).toEqual(['https://files/2.png', expect.stringMatching(/uploaded.*png$/), expect.stringMatching(/uploaded.*jpg$/)])
  // The names still count two requests after another upload, so the draft reused the stored
  // addresses and sent nothing again.
  expect([await draft.upload(), host.requests.map(request => request.name)]).toEqual([addresses, ['files', 'files']])
})
