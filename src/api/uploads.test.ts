/*
 * Checks the upload helpers against the fake host: the form and headers they send, the shared
 * indicator, the text they reject with, and how a file address is found in an answer. Failures are
 * compared as plain strings, because these helpers reject with the text shown to the user, unlike
 * the request client.
 */
import { expect, it, vi } from 'vitest'
import { storage } from '@/utils/storage'
import { envelope, host } from '~tests/unit/host'
import { setAuthExpiredHandler } from './authExpired'
import { createRequestClient } from './request'
import { parseUploadResponseFileUrl, uploadFormFiles, uploadImageFile, uploadImageFiles } from './uploads'

const picture = { url: 'upload/uploadFileNew', uploadImg: 'tongue.png' }

it('sends the session and the form, and leaves the content type to the multipart encoder', async () => {
  storage.set('token', 'the-token')
  storage.set('tokenId', 'the-token-id')
  host.intercept = () => envelope({ data: 'a.png' })

  // The content type is dropped whatever the caller asks, while the unrelated trace header passes
  // through.
  expect(await uploadImageFile({ ...picture, data: { type: 1 }, head: { 'Content-Type': 'application/json', 'trace': '7' } })).toEqual({ code: 0, data: 'a.png' })
  await uploadFormFiles(picture.url, undefined, picture.uploadImg)
  expect(await createRequestClient().upload(picture.url, { filePath: picture.uploadImg })).toEqual({ code: 0, data: 'a.png' })

  const session = { 'Authorization': 'the-token', 'auth-id': 'the-token-id' }
  // The request client takes auth-id from appCache, which this test does not fill, so its header
  // is empty. The upload helpers take it from the stored tokenId.
  expect(host.requests.map(({ name, data, header }) => [name, data, header])).toEqual([
    ['file', { type: 1 }, { ...session, trace: '7' }],
    ['files', {}, session],
    ['file', {}, { ...session, 'auth-id': '' }],
  ])
})

it('shows the indicator until the last of several uploads has ended', async () => {
  // Holds one resolver per upload, so the test decides when each ends. After the first, the count
  // of running uploads falls from 2 to 1 and the title stays.
  const answers: (() => void)[] = []
  host.intercept = () => new Promise(resolve => answers.push(() => resolve(envelope({}))))
  const [first, second] = [uploadImageFiles(picture), uploadImageFiles(picture)]

  answers[0]()
  await first
  expect(host.loading).toBe('图片上传中')
  answers[1]()
  await second
  expect(host.loading).toBeUndefined()
})

// The first two texts have 7 and 8 characters, on either side of the limit for an icon with a
// single file. The "files" variant gives any refusal from the server an icon. Texts chosen on the
// client, as for 413 or an unreadable body, get none.
it.each([
  { upload: uploadImageFile, answer: envelope({ code: 1, msg: '图片格式不支持' }), reason: '图片格式不支持', icon: 'error' },
  { upload: uploadImageFile, answer: envelope({ code: 1, msg: '图片的格式不支持' }), reason: '图片的格式不支持', icon: 'none' },
  { upload: uploadImageFiles, answer: envelope({ code: 1, msg: '图片的格式不支持' }), reason: '图片的格式不支持', icon: 'error' },
  { upload: uploadImageFiles, answer: { errMsg: 'uploadFile:fail' }, reason: '网络异常，请检查您的网络连接', icon: 'none' },
  { upload: uploadImageFiles, answer: { statusCode: 413, data: '<html>413 Request Entity Too Large</html>' }, reason: '文件太大，无法上传', icon: 'none' },
  { upload: uploadImageFile, answer: { statusCode: 502, data: 'Bad Gateway' }, reason: '上传失败，请稍后重试', icon: 'none' },
  { upload: uploadImageFiles, answer: { statusCode: 200, data: '' }, reason: '上传失败，请稍后重试', icon: 'none' },
])('rejects with what the user reads: $reason', async ({ upload, answer, reason, icon }) => {
  host.intercept = () => answer
  await expect(upload(picture)).rejects.toBe(reason)
  expect(host.toasts).toEqual([{ title: reason, icon }])
  expect(host.loading).toBeUndefined()
})

it('ends the session on code 403 only', async () => {
  const authExpired = vi.fn()
  setAuthExpiredHandler(authExpired)
  // Both codes reject with the server's message, but only 403 is passed to the session handler.
  for (const code of [500, 403]) {
    host.intercept = () => envelope({ code, msg: '失败' })
    await expect(uploadImageFile(picture)).rejects.toBe('失败')
  }
  expect(authExpired.mock.calls).toEqual([[403]])
})

// A lone address is trimmed, but one inside a list is returned as it is. In a record an empty url
// falls through to fileUrl, then path. Anything without an address gives an empty text, which
// uploadAll treats as a failure.
it.each([
  [' a.png ', 'a.png'],
  [[' a.png ', 'b.png'], ' a.png '],
  [[{ url: '', fileUrl: 'a.png', path: 'b.png' }], 'a.png'],
  [{ path: 'a.png' }, 'a.png'],
  [[], ''],
  [[7], ''],
  [null, ''],
])('finds the file address in %j', (data, address) => {
  expect(parseUploadResponseFileUrl({ data })).toBe(address)
})
