import { beforeEach, expect, it, vi } from 'vitest'
import { listenForWatchConnect } from '@/services/watchConnection'
import { useUserStore } from '@/store/modules/user'
import { putInAir } from '~demo/devices/central'
import { plainDevice } from '~demo/devices/plainDevice'
import { setBluetooth, takeBluetooth } from '~demo/devices/switches'
import { watchesAround } from '~demo/devices/watches'
import { packWithout } from '~demo/phone/plugin'
import { setSystem } from '~demo/phone/profile'
import { demoCodes, setNextScan } from '~demo/phone/scanner'
import { DAUGHTER, FATHERS_SCALE, FREE_WATCHES } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { attachDialog } from '~tests/unit/dialog'
import { deliver, envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { connectAndReport, reportsAnnounced, runFor, runUntil, settled, START, uploadedBy } from '~tests/unit/watches'
import { useBluetoothScan } from './useBluetoothScan'
import { useOtherWays } from './useOtherWays'

beforeEach(() => {
  vi.useFakeTimers({ now: START })
  signInAs(DAUGHTER)
})

async function open(type = 'WATCH') {
  const page = mountPage(() => {
    const scan = useBluetoothScan()
    return { ...scan, ...useOtherWays(), popup: attachDialog(scan.dialog) }
  }, { type })
  const { devices, choose, popup } = page.state
  await runFor(1000)

  async function bind(fragment: string) {
    const choice = choose(devices.value.find(({ name }) => name.includes(fragment))!)
    await popup.tap('绑定')
    await settled(choice)
    await runFor(20)
  }
  return { ...page, ...page.state, bind, names: () => devices.value.map(({ name }) => name) }
}

it('lists each watch once, and keeps the list when a new scan can not start', async () => {
  putInAir(plainDevice('AA:00:00:00:00:01', 'T1-ZE12'))
  putInAir(plainDevice('AA:00:00:00:00:02', ''))
  const { names, isScanning, rescan } = await open()
  const watches = ['T1-8088', 'X3-57A6', 'X5-C470', 'HUAWEI_10-17E3', 'T1-3B21', 'X3-9E52']
  expect([names(), isScanning.value]).toEqual([watches, true])
  await runFor(15_000)
  setBluetooth(false)
  await settled(rescan())
  expect([names(), isScanning.value]).toEqual([watches, false])
})

it('binds a T1 on an iPhone, which connects though the page closes at once and uploads nothing from before', async () => {
  setSystem('ios')
  listenForWatchConnect()
  const { bind, unload } = await open()
  await bind('T1-8088')
  unload()
  expect(personById(DAUGHTER).bluetooth).toBe(FREE_WATCHES[0].mac)
  expect(host.navigations).toEqual(['navigateTo /package-health-self/pages/improve-user-info/index?from=BINDED_WATCH'])
  await runUntil(reportsAnnounced)
  const watch = watchesAround().find(({ wearerId }) => wearerId === DAUGHTER)!
  const times = uploadedBy(watch, 'heartRate').map(({ time }) => time)
  expect(times).not.toEqual([])
  expect(Math.min(...times)).toBeGreaterThanOrEqual(START)
})

it('uploads nothing from before the binding when the answer to it is lost', async () => {
  listenForWatchConnect()
  host.intercept = async request => request.url.includes('deviceBind') ? deliver(request).then(() => ({ errMsg: 'request:fail timeout' })) : undefined
  const { bind } = await open()
  await bind('T1-8088')
  await connectAndReport()
  const { holdsSince } = watchesAround().find(({ wearerId }) => wearerId === DAUGHTER)!
  expect([personById(DAUGHTER).bluetooth, holdsSince >= START]).toEqual([FREE_WATCHES[0].mac, true])
})

it('stays after a refusal; an X5 keeps its history, and an emergency contact leads to the health tab', async () => {
  useUserStore().userInfo.urgentPhone1 = '13800000001'
  const { bind } = await open()
  await bind('T1-3B21')
  await bind('X5')
  expect(toastTexts()).toEqual(['该手表已被其他用户绑定', '绑定成功'])
  expect(host.events.map(({ payload }) => payload)).toMatchObject([{ source: 'bluetoothScan.bindSuccess', clearHistoryAfterConnect: false }])
  expect(host.navigations).toEqual([])
  await runFor(1500)
  expect(host.navigations).toEqual(['switchTab /pages/health/index'])
})

it('hands a Huawei watch to the pairing page', async () => {
  const { bind, isScanning } = await open()
  await bind('HUAWEI')
  expect([isScanning.value, host.navigations]).toEqual([false, [expect.stringMatching(/device-pair.*17E3.*isScanStep=false/)]])
})

it.each([
  ['HUAWEI', '当前平台不支持华为手环设备，请使用其他手机进行绑定', () => setSystem('harmony')],
  ['HUAWEI', '当前平台不支持华为手环设备，请使用其他手机进行绑定', () => packWithout('td-watch')],
  ['X5', '当前平台不支持该型号的手表，请使用其他手机进行绑定', () => packWithout('Veepoo')],
])('refuses a %s that the phone can\'t use, with "%s", before it asks anything', async (fragment, text, spoil) => {
  spoil()
  const { devices, choose, popup } = await open()
  await settled(choose(devices.value.find(({ name }) => name.includes(fragment))!))
  expect([host.modals.map(({ content }) => content), popup.visible.value, host.navigations]).toEqual([[text], false, []])
})

it('says so when the system has no Bluetooth at all, and leads to no settings', async () => {
  takeBluetooth()
  const { rescan } = await open()
  await settled(rescan())
  expect(host.modals).toMatchObject(Array.from({ length: 2 }, () => ({ content: '当前系统暂不支持蓝牙设备', showCancel: false })))
})

it('leads a scale to its form under its real address, and a meter\'s code to the binding by serial number', async () => {
  setSystem('ios')
  const { bind, names, addByCode } = await open('IOT')
  expect(names()).toEqual([FATHERS_SCALE.name])
  await bind('VE')
  for (const code of [demoCodes.nonsense.text, FATHERS_SCALE.mac.replaceAll(':', ''), demoCodes.freeMeter.text]) {
    setNextScan(code)
    await settled(addByCode())
  }
  await runFor(20)
  expect(toastTexts()).toEqual(['该码无效，请重新扫描', '该码无效，请重新扫描'])
  expect(host.navigations.map(decodeURIComponent)).toEqual([
    `navigateTo /package-health/pages/scale-user-info/index?mac=${FATHERS_SCALE.mac}&deviceName=VE-Vadiz&bindMethod=2`,
    `navigateTo /setting/pages/bindBloodMonitor/bindBloodMonitor?snCode=${demoCodes.freeMeter.text}`,
  ])
})

it.each([[0, [], 'BinderMain?uniqueId=u1'], [1, [], 'DataTrend?userId=1003'], [1, [{ id: 7 }], 'Report?bean={"id":7}&userId=1003']])('opens the glucose monitor of status %i with the reports %j', async (status, reports, page) => {
  const { openGlucoseMonitor } = await open()
  host.intercept = ({ url }) => envelope({ data: url.includes('getStatus') ? { status, uniqueId: 'u1' } : reports })
  await settled(Promise.all([openGlucoseMonitor(), openGlucoseMonitor()]))
  await runFor(20)
  expect(host.navigations.map(decodeURIComponent)).toEqual([expect.stringContaining(page)])
})

it.each([[0, ['手机蓝牙未开启，请先打开手机蓝牙']], [15_000, []]])('names Bluetooth that is switched off only while it scans (after %i ms)', async (ms, texts) => {
  const { isScanning } = await open()
  await runFor(ms)
  setBluetooth(false)
  await runFor(100)
  expect([isScanning.value, host.modals.map(({ content }) => content)]).toEqual([false, texts])
})
