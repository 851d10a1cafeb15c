/*
 * Runs the X3 heart rate warning page with a demo watch and compares what the page shows with what
 * the watch holds.
 */
import type { X3WatchManager } from '@/bluetooth/x3/X3WatchManager'
import { expect, it, vi } from 'vitest'
import { watchInvoker } from '@/bluetooth/runtime'
import { dropNow } from '~demo/devices/switches'
import { MOTHER } from '~demo/server/data/people'
import { toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { connectAndReport, runFor, settled, startWithWatch } from '~tests/unit/watches'
import { useHeartRateWarning } from './useHeartRateWarning'

const ask = watchInvoker<X3WatchManager>()
const held = () => settled(ask({ method: 'getHeartRateWarning' }))

it('writes a limit only while it warns, and shows nothing that the watch has not taken', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  startWithWatch('X3', MOTHER)
  await connectAndReport()
  const { warning, toggle, choose } = mountPage(useHeartRateWarning, { data: '{"warningSwitch":0}' }).state
  // The query has no threshold, so the page shows the usual 100, although the watch holds 120.
  expect(warning.value).toEqual({ isOn: false, limit: 100 })

  // The warning is off, so this stays in the page. The five seconds would let a write show up.
  choose(130)
  await runFor(5000)
  expect(await held()).toMatchObject({ warningSwitch: 0, threshold: 120 })
  // Switching on sends the limit too, which takes 130 to the watch.
  await settled(toggle(true))
  expect(await held()).toMatchObject({ warningSwitch: 1, threshold: 130 })
  await settled(choose(140))
  expect(await held()).toMatchObject({ warningSwitch: 1, threshold: 140 })

  // Without the connection the next write fails, and the page still shows 140.
  dropNow()
  await runFor(20)
  await settled(choose(110))
  expect([warning.value, toastTexts()]).toEqual([{ isOn: true, limit: 140 }, ['开启成功', '设置成功', '蓝牙连接中，请稍候']])
})
