/*
 * Follows a heart rate alarm on a simulated Huawei watch from the page with both alarms to the
 * page of one, and back. One read and one write are made to fail, to check that the pages don't
 * show what the watch doesn't hold.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { failWearKitCall } from '~demo/phone/huaweiWear'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { connectAndReport, runUntil, settled, startWithWatch } from '~tests/unit/watches'
import { tachycardia } from './heartRateAlarms'
import { useHeartRateAlarm } from './useHeartRateAlarm'
import { useHeartRateAlarms } from './useHeartRateAlarms'

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  startWithWatch('HUAWEI_10')
  await connectAndReport()
})

it('hands an alarm’s page what the watch holds, and shows what has become of it', async () => {
  // One failed read of the two is enough to leave the page without rows. The next load gets both.
  failWearKitCall('getRestingHeartRateLowAlarm', { resultCode: 1 })
  const { state: { rows, status, load }, show } = mountPage(useHeartRateAlarms)
  await runUntil(() => status.value === 'failed')
  expect(rows.value).toBeUndefined()
  await settled(load())
  const shown = () => rows.value?.map(({ detail, status }) => `${detail} ${status}`)
  expect(shown()).toEqual(['心率高于120次/分钟时提醒 已关闭', '心率低于40次/分钟时提醒 已关闭'])

  rows.value![0].tap!()
  // The second page gets what the first has put into its address, so both must use the same names.
  // The limit of 120, not the usual 100, shows that they do.
  const params = new URLSearchParams(host.navigations[0].split('?')[1]).get('params')!
  const { view, change } = mountPage(() => useHeartRateAlarm(tachycardia), { params }).state
  expect(view.value).toMatchObject({ isOn: false, limit: 120 })
  await settled(change({ isOn: true }))
  // The call itself succeeds but carries a failing result code, which must count as a failure. 150
  // is dropped, while the switch set just before stays on.
  failWearKitCall('setHeartRateRemind', { success: { resultCode: 1 } })
  await settled(change({ limit: 150 }))
  expect(view.value).toMatchObject({ isOn: true, limit: 120 })

  // The rows learn of the change by being read again when the page shows.
  show()
  await runUntil(() => rows.value)
  expect(shown()).toEqual(['心率高于120次/分钟时提醒 已开启', '心率低于40次/分钟时提醒 已关闭'])
  expect(toastTexts()).toEqual(['获取失败，请检查蓝牙连接', '设置成功', '设置失败，请检查蓝牙连接'])
})
