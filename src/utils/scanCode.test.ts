import { expect, it } from 'vitest'
import { setPermission } from '~demo/phone/permissions'
import { setNextScan } from '~demo/phone/scanner'
import { host } from '~tests/unit/host'
import { scanCode } from './scanCode'

it('gives the scanned text, and nothing, silently, to a user who leaves the scanner', async () => {
  setNextScan('clockIn:7')
  expect(await scanCode()).toBe('clockIn:7')

  host.actionSheetChoice = -1
  expect(await scanCode()).toBeUndefined()
  expect([host.modals, host.toasts]).toEqual([[], []])
})

it('explains a scanner that may not be used', async () => {
  setPermission('camera', 'denied')
  expect(await scanCode()).toBeUndefined()
  expect(host.modals).toMatchObject([{ title: '错误', content: '请在微信设置中打开扫一扫的权限', showCancel: false }])
})
