/*
 * Checks the helpers that walk nested records, renaming keys, comparing contents and masking
 * secrets for the log, and the way a failure keeps its code.
 */
import { expect, it } from 'vitest'
import { ScaleSdkError, toScaleSdkError } from './errors'
import { convertKeyCase, deepEqualRecords } from './records'
import { withoutSecrets } from './ScaleSdkComponent'

it('renames keys at every depth, and back', () => {
  const tree = { height_analysis: [{ std_value: 'a_b' }, 'kept_text'], id: null }
  // Values are left alone even if they look like keys: 'a_b' and 'kept_text' keep their
  // underscores.
  expect(convertKeyCase(tree)).toEqual({ heightAnalysis: [{ stdValue: 'a_b' }, 'kept_text'], id: null })
  expect(convertKeyCase(tree, 'snake')).toEqual({ height_analysis: [{ std_value: 'a_b' }, 'kept_text'], id: null })
})

it('compares records by what they hold', () => {
  const network = { rssi: -60, ssid: 'home', more: { level: 3 } }
  // The order of the keys differs here, also around the nested record, and must not count.
  expect(deepEqualRecords(network, { more: { level: 3 }, ssid: 'home', rssi: -60 })).toBe(true)
  expect([{ ...network, level: 3 }, { ...network, more: { level: 2 } }, null].map(other => deepEqualRecords(network, other))).toEqual([false, false, false])
})

it('keeps the first code of a failure', () => {
  const first = new ScaleSdkError('FETCH_SDK_INFO_FAILED', new Error('offline'))
  expect(toScaleSdkError(first, 'INIT_FAILED')).toBe(first)
  // An Error would turn into {} in JSON, so its message is stored as the extra instead.
  expect(JSON.parse(first.message)).toEqual({ detail: first.detail, extra: 'offline' })
  // This code has no text of its own and falls back to the unknown error.
  expect(new ScaleSdkError('DELETE_USER_FAILED').detail.desc).toBe('未知错误')
})

it('keeps secrets out of the log, wherever they lie', () => {
  // An empty secret stays visible as '', so the log shows that none was set, while a filled one
  // becomes '***' at whatever depth it lies.
  expect(withoutSecrets([{ options: [{ wifiSsid: 'home', wifiPwd: 'hunter2' }], sdkObj: { method: 2, encryptKey: '' } }, 7]))
    .toEqual([{ options: [{ wifiSsid: 'home', wifiPwd: '***' }], sdkObj: { method: 2, encryptKey: '' } }, 7])
})
