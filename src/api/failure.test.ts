/*
 * Sends requests and uploads against a stubbed host and checks the last toast once `toastFailure`
 * has handled the rejection. Each row gives a title, the call, the host's answer and the expected
 * text.
 */
import { expect, it } from 'vitest'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { toastFailure } from './failure'
import { createRequestClient } from './request'
import { uploadAll, uploadApi } from './uploads'

/**
 * The calls are functions, so nothing is sent before the case has installed its answer.
 */
const save = () => createRequestClient().post('save')
const saveQuietly = () => createRequestClient().post('save', {}, { custom: { silent: true } })
const upload = () => uploadAll(['a.png', 'b.png'], path => uploadApi.uploadImage({}, path))

it.each([
  ['the back end\'s reason', save, envelope({ code: 1, msg: '兑换码不存在' }), '兑换码不存在'],
  ['its reason under another status', save, { statusCode: 500, data: { msg: '库存不足' } }, '库存不足'],
  ['its reason, which the client has kept to itself', saveQuietly, envelope({ code: 1, msg: '名额已满' }), '名额已满'],
  ['that there is no network', save, { errMsg: 'request:fail' }, '网络异常，请检查您的网络连接'],
  ['the page\'s words for a refusal without a reason', save, envelope({ code: 1 }), '保存失败'],
  ['the page\'s words for a gateway\'s trouble', save, { statusCode: 502, data: 'Bad Gateway' }, '保存失败'],
  ['the page\'s words for a slow answer', save, { errMsg: 'request:fail timeout' }, '保存失败'],
  ['why a photo was refused', upload, { statusCode: 413, data: '<html>' }, '文件太大，无法上传'],
  ['the page\'s words for an upload without an address', upload, envelope({ data: [] }), '保存失败'],
])('leaves on the screen %s', async (_, call, answer, text) => {
  host.intercept = () => answer
  // The rejection must survive `toastFailure`, which throws the failure again.
  await expect(call().catch(toastFailure('保存失败'))).rejects.toBeDefined()
  // Only the last toast counts, as the client may have shown one before.
  expect(toastTexts().at(-1)).toBe(text)
})
