import { beforeEach, expect, it, vi } from 'vitest'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { systemIdOf } from '~demo/devices/central'
import { setBluetooth, setOutOfRange } from '~demo/devices/switches'
import { failWearKitCall, wearKitCalls, wearKitWatch } from '~demo/phone/huaweiWear'
import { setSystem } from '~demo/phone/profile'
import { DAUGHTER, FREE_WATCHES, watchNameOf } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { giveWatch, reportsAnnounced, runFor, runUntil, START } from '~tests/unit/watches'
import { usePairing } from './usePairing'

const free = FREE_WATCHES[3]
const deviceName = watchNameOf(free)
let calls: string[]

beforeEach(() => {
  vi.useFakeTimers({ now: START })
  setSystem('android')
  signInAs(DAUGHTER)
  calls = []
  wearKitCalls.add(({ method }) => calls.push(method))
})

function open(query: Record<string, string>) {
  const page = mountPage(usePairing, query)
  return { ...page, ...page.state }
}

it.each([['android', 'false', 'pairing'], ['ios', 'true', 'searching']] as const)('pairs and binds once on %s, however often the page is shown', async (system, isScanStep, firstView) => {
  setSystem(system)
  const { view, show } = open({ deviceName, deviceId: free.mac, isScanStep })
  expect(view.value).toBe(firstView)
  show()
  await runUntil(() => toastTexts().includes('配对成功'))
  show()
  await runUntil(reportsAnnounced)
  await runFor(11_000)
  expect(personById(DAUGHTER)).toMatchObject({ deviceType: 'HUAWEI_10', bluetooth: free.mac, deviceId: free.serial, imei: systemIdOf(free.mac) })
  expect([view.value, calls.filter(method => method === 'getDeviceList').length]).toEqual(['pairing', 1])
  expect(host.navigations).toEqual(['redirectTo /package-health-self/pages/improve-user-info/index?from=BINDED_WATCH'])
})

it('only records the phone\'s id of a watch that is bound already', async () => {
  setSystem('ios')
  const watch = giveWatch(DAUGHTER, 'HUAWEI-H9D20')
  personById(DAUGHTER).urgentPhone = '13800000001'
  open({ deviceName: watchNameOf(watch), isBind: 'false' })
  await runUntil(() => host.navigations.length)
  expect([host.navigations, personById(DAUGHTER).imei]).toEqual([['switchTab /pages/health/index'], systemIdOf(watch.mac)])
  expect(useWatchStatusStore().deviceType).toBe('HUAWEI-H9D20')
  expect(host.requests.filter(({ url }) => url.includes('deviceBind'))).toEqual([])
})

it('offers another search after a time-out, and when Bluetooth is or goes off', async () => {
  setOutOfRange(true)
  const { view, retry } = open({ deviceName })
  await runFor(10_000)
  expect(view.value).toBe('searching')
  await runUntil(() => view.value === 'notFound', 1000)
  retry()
  await runFor(1000)
  expect(view.value).toBe('searching')
  setBluetooth(false)
  await runUntil(() => view.value === 'notFound', 1000)
  retry()
  await runFor(2000)
  expect(view.value).toBe('notFound')
  setBluetooth(true)
  setOutOfRange(false)
  retry()
  await runUntil(() => toastTexts().includes('配对成功'))
})

it.each([
  ['the connection fails', false, () => failWearKitCall('connectDevice', { resultCode: 1 })],
  ['the list can not be read', true, () => failWearKitCall('getDeviceList', { resultCode: 1 })],
  ['the list lacks the watch', true, () => failWearKitCall('getDeviceList', { success: { resultCode: 0, message: [{ DeviceName: deviceName.toLowerCase() }] } })],
  ['the back end refuses', true, () => host.intercept = ({ url }) => url.includes('deviceBind') ? envelope({ code: 1, msg: '忙' }) : undefined],
])('fails when %s, and pairs at the next try', async (_, unbinds, spoil) => {
  // On Android a link can't be closed in its first two seconds, which no pairing by hand undercuts.
  setSystem('ios')
  spoil()
  const { view, retry } = open({ deviceName, deviceId: systemIdOf(free.mac), isScanStep: 'false' })
  await runUntil(() => view.value === 'failed')
  await runFor(3000)
  expect([calls.includes('unbindDevice'), wearKitWatch(), personById(DAUGHTER).bluetooth]).toEqual([unbinds, undefined, null])
  host.intercept = undefined
  retry()
  await runUntil(() => toastTexts().includes('配对成功'))
})
