/*
 * Runs the real feature tables against simulated watches, from connecting to the text that a row
 * or toast shows. Each test starts a watch, mounts the list of its model and then waits on a
 * condition, since the reads take their time. Rows are looked up by label anew for every check, as
 * each state change builds new ones.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { dropNow } from '~demo/devices/switches'
import { failWearKitCall } from '~demo/phone/huaweiWear'
import { MOTHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { invoke } from '~tests/unit/veepoo'
import { connectAndReport, runFor, runUntil, settled, showApp, startWithWatch } from '~tests/unit/watches'
import { bluetoothLists } from '.'
import { useBluetoothFeatures } from '../useBluetoothFeatures'

/**
 * The dialog stub agrees at once, so a tap on the sync row goes straight on to the report.
 */
function mountList(model: string) {
  const { state, show } = mountPage(() => useBluetoothFeatures(bluetoothLists[model]!, ref({ showModal: async () => true, dismiss() {} })))
  const rowOf = (label: string) => state.cards.value.flat().find(row => row.label === label)!
  return { show, rowOf }
}

// `void` matters: Vitest would take a returned function, which the spy is, for a cleanup and call
// it.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

it('reads the Q5’s switch when the ring connects after the list has opened', async () => {
  startWithWatch('Q5')
  const { rowOf } = mountList('Q5')
  const apnoea = () => rowOf('睡眠呼吸暂停监测')
  // Without the link there is no read, and a switch whose state is unknown must not be tapped.
  expect(apnoea()).toMatchObject({ isOn: undefined, isDisabled: true })
  await connectAndReport()
  await runUntil(() => apnoea().isOn)
  expect(apnoea().isDisabled).toBe(false)
})

it('covers the X3’s list only while it is read for the first time', async () => {
  startWithWatch('X3', MOTHER)
  const { rowOf } = mountList('X3')
  await showApp()
  expect([host.loading, rowOf('久坐提醒').status]).toEqual(['正在加载', '--'])
  // Losing the link ends the first round and with it the cover. The round after the reconnection
  // must run without one.
  dropNow()
  await runUntil(() => !host.loading)
  await runUntil(() => useWatchStatusStore().isConnected)
  expect(host.loading).toBeUndefined()
  await runUntil(() => rowOf('心率预警').status === '已关闭')
  // The temperature row has no read, hence undefined and not '--'.
  expect(['久坐提醒', '用药提醒', '体温预警'].map(label => rowOf(label).status)).toEqual(['已关闭', '已开启', undefined])
})

it('tells a Huawei watch’s heart-rate alarms by the one that answers, and a sync without news from a failure', async () => {
  const watch = startWithWatch('HUAWEI_10')
  // The low alarm is on at 1, so the row must say on although the high one refuses.
  watch.memory.minHeartRateAlarm = 1
  const { rowOf, show } = mountList('HUAWEI_10')
  failWearKitCall('getRestingHeartRateHighAlarm', { resultCode: 1 }, 2)
  await connectAndReport()
  await runUntil(() => rowOf('心率预警').status === '已开启')
  failWearKitCall('getRestingHeartRateLowAlarm', { resultCode: 1 })
  show()
  await runFor(20_000)
  // A failed read leaves the stored state alone, so the row keeps what the first round found.
  expect(rowOf('心率预警').status).toBe('已开启')

  // What the watch holds begins a minute from now, so the first sync finds nothing new.
  Object.assign(watch, { holdsSince: Date.now() + 60_000, wasCleared: true })
  rowOf('同步数据').tap!()
  // The first toast has to be out before the link drops, or the two causes would mix.
  await runUntil(() => toastTexts().length)
  dropNow()
  rowOf('同步数据').tap!()
  await runUntil(() => toastTexts().length > 1)
  expect(toastTexts()).toEqual(['暂无新数据可同步', '同步失败，请检查蓝牙连接'])
})

it('calls it no failure when an X3 has handed over all that it holds', async () => {
  startWithWatch('X3')
  const { rowOf } = mountList('X3')
  await connectAndReport()
  rowOf('同步数据').tap!()
  await runUntil(() => toastTexts().length)
  expect(toastTexts()).toEqual(['暂无新数据可同步'])
})

it('tells which of the X5’s reminders and warnings are on, and rests while the watch is away', async () => {
  startWithWatch('X5')
  const { rowOf, show } = mountList('X5')
  // The X5 overrides `worksAlone`, so its upgrade row needs the link.
  expect(rowOf('在线升级').isDisabled).toBe(true)
  await connectAndReport()
  await settled(invoke({ method: 'setTemperatureWarning', params: { enabled: true } }))
  await settled(invoke({ method: 'setAlarmClock', params: { alarmId: 1, switch: false, time: '07:00', alarmRepeat: {} } }))
  await settled(invoke({ method: 'setAlarmClock', params: { alarmId: 2, switch: true, time: '08:00', alarmRepeat: {} } }))
  // These writes went past the list, which learns of them by the next round of reads.
  show()
  await runFor(10_000)
  const labels = ['智能闹钟', '久坐提醒', '喝水提醒', '心率预警', '体温预警', '血氧预警']
  expect(labels.filter(label => rowOf(label).isOn)).toEqual(['智能闹钟', '体温预警'])
})
