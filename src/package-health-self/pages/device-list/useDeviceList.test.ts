/*
 * Exercises the device list against the demo server: showing cached lists, adding a watch, binding
 * watches and meters again, and opening a meter's page. Each case signs in, waits for a loaded
 * list, and then overrides single back-end answers to force a failure or a certain reply. Results
 * are read from the list itself, the user store and what the host recorded. The override has to
 * come after the opening when the first load is meant to succeed.
 */
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { ApiModel } from '@/api/model'
import { unbindWatch } from '@/features/devices/unbindWatch'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { sleep } from '@/utils/tools/timing'
import { FATHER, FATHERS_SCALE } from '~demo/server/data/cast'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useDeviceList } from './useDeviceList'

/**
 * Requests to other paths get undefined here and go on to the demo server. A second call replaces
 * the first override.
 */
function answer(path: string, body: Parameters<typeof envelope>[0]) {
  host.intercept = ({ url }) => url.includes(path) ? envelope(body) : undefined
}

/**
 * Neither signs in nor waits, so a case can look at the list before its request has settled.
 */
function mount() {
  return mountPage(() => {
    const list = useDeviceList()
    return { ...list, popup: attachDialog(list.dialog) }
  }).state
}

async function open({ wearsWatch = true } = {}) {
  signInAs(FATHER)
  await useUserStore().getUserSettings()
  // Unbinding comes before the mount, so the list loads with no bound watch.
  if (!wearsWatch)
    await ApiModel.device.UnbindDevice()
  const list = mount()
  await vi.waitUntil(() => list.status.value === 'loaded')
  // The watch is looked up anew at each call, because a reload may replace the entries. The former
  // meter is picked once, as the first that isn't bound.
  const watch = (model: string) => list.watches.value.find(({ deviceType }) => deviceType === model)!
  return { ...list, watch, formerMeter: list.meters.value.find(({ bindStatus }) => !bindStatus)! }
}

it('shows the last lists at once and keeps them through a failure, without claiming a number of reports', async () => {
  const first = await open()
  answer('getUserDeviceList', { code: 500 })
  const list = mount()
  // Read right after mounting, before the failing request settles, so these names can only come
  // from what the first mount kept.
  expect(list.beds.value.map(bed => bed.deviceName)).toEqual(['智能床垫90476', '智能床垫20581'])
  await vi.waitUntil(() => list.status.value === 'failed')
  expect(list.watches.value).toEqual(first.watches.value)
  // With the load failed the number of reports is unknown, and dashes take its place.
  expect(list.meters.value.map(list.labelOf).filter(Boolean)).toEqual(['已生成--份报告'])
})

it('neither shows nor keeps a U32', async () => {
  answer('getUserDeviceList', { data: { watchList: [{ deviceType: 'U32' }] } })
  expect([(await open()).isEmpty.value, appCache.get('wearable-device-list')]).toEqual([true, []])
})

it('offers to add a watch once the former one is unbound, although the list can\'t be had again', async () => {
  const { addDevice } = await open()
  // From here on a reload can't tell that the watch is gone; the list has to learn it from the
  // unbinding itself.
  answer('getUserDeviceList', { code: 500 })
  await unbindWatch()
  await nextTick()
  addDevice()
  expect(host.navigations).toEqual([expect.stringContaining('isWatchBinded=false')])
})

it('refuses a second watch', async () => {
  const { rebindWatch, watch, popup } = await open()
  // Rebinding waits for the dialog, so the tap has to run alongside it; awaiting the two in turn
  // would hang.
  const [, said] = await Promise.all([rebindWatch(watch('GJ-SH-01')), popup.tap('我知道了')])
  expect([said, toastTexts()]).toEqual(['您已绑定了手表\n请先解绑后再绑定新表', []])
})

it('leaves a Huawei watch to the pairing page', async () => {
  const { rebindWatch, watch, popup } = await open({ wearsWatch: false })
  await Promise.all([rebindWatch(watch('HUAWEI_10')), popup.tap('绑定')])
  expect(host.navigations).toEqual([expect.stringMatching(/device-pair\/index\?deviceName=HUAWEI_10-6D19&deviceId=A8.*&isScanStep=false$/)])
  // The bind request must not go out from here, as the pairing page takes over.
  expect(host.requests.some(({ url }) => url.includes('deviceBind'))).toBe(false)
})

// The first emergency phone is empty in both rows. With a second one the user stays on the list;
// with none, the page for completing the user's details opens.
it.each([['13900000000', []], ['', ['navigateTo /package-health-self/pages/improve-user-info/index']]])('rebinds a watch after a failed try; the second emergency phone is "%s"', async (urgentPhone1, navigations) => {
  const { rebindWatch, watch, popup } = await open({ wearsWatch: false })
  Object.assign(useUserStore().userInfo!, { urgentPhone: '', urgentPhone1 })
  answer('deviceBind', { code: 500, msg: '忙' })
  await Promise.all([rebindWatch(watch('T1')), popup.tap('绑定')])
  // A failed try must also clear the binding mark and send no event, or the row would look busy
  // and a connection would be sought.
  expect([watch('T1'), host.events]).toMatchObject([{ bindStatus: 0, binding: false }, []])

  host.intercept = undefined
  await Promise.all([rebindWatch(watch('T1')), popup.tap('绑定')])
  await sleep(1)
  expect([watch('T1').bindStatus, host.navigations]).toEqual([1, navigations])
  // Two tries, yet a single event: only the successful one asks for the Bluetooth connection.
  expect(host.events).toEqual([{ name: 'watch-bluetooth-connect', payload: { source: 'deviceList.reconnect', isTap: true } }])
})

// The rows stand for a butler's device, one's own and another user's. A butlerId of 0 counts as no
// butler, and one's own id is recognised even when it comes as text.
it.each([
  [{ butlerId: 5, status: 1 }, '该设备已被管家绑定'],
  [{ butlerId: 0, status: 1, userId: `${FATHER}` }, '您已绑定该设备'],
  [{ status: 1, userId: 7, userName: '王桂兰', phone: '139****5208' }, '该设备已被“王桂兰”(139****5208)绑定'],
])('refuses a meter known as %j', async (data, reason) => {
  const { rebindMeter, formerMeter, popup } = await open()
  answer('findDeviceBySn', { data })
  const [, said] = await Promise.all([rebindMeter(formerMeter), popup.tap('我知道了')])
  expect([said, formerMeter.bindStatus]).toEqual([`${reason}，请更换设备进行绑定`, 0])
})

it('rebinds a meter only when the back end knows it', async () => {
  const { rebindMeter, formerMeter, popup, meters, load } = await open()
  answer('findDeviceBySn', { data: null })
  // No tap is needed here: an unknown device ends in a toast before any question is asked.
  await rebindMeter(formerMeter)
  expect(toastTexts()).toContain('设备不存在')
  host.intercept = undefined
  await Promise.all([rebindMeter(formerMeter), popup.tap('确定')])
  // Loads again so that the check reads the server's state and not just a mark set in the list.
  await load()
  expect(meters.value.every(({ bindStatus }) => bindStatus === 1)).toBe(true)
})

it('measures again with a scale that is bound again', async () => {
  signInAs(FATHER)
  const isScale = ({ mac }: { mac?: string }) => mac === FATHERS_SCALE.mac
  const bound = (await ApiModel.user.GetUserBindDevices({ userId: FATHER })).data!.deviceList!.find(isScale)!
  // Unbound before the list opens, so the settings loaded on opening no longer name a scale.
  await ApiModel.device.UnbindDeviceBySn({ sn: bound.deviceCode })
  const { rebindMeter, meters, popup } = await open()
  expect(useUserStore().userInfo.bodyFatMac).toBeNull()
  await Promise.all([rebindMeter(meters.value.find(isScale)!), popup.tap('确定')])
  // Binding has to put the address back into the user store without another sign-in.
  expect(useUserStore().userInfo.bodyFatMac).toBe(FATHERS_SCALE.mac)
})

// Kind 4 opens the first report returned, here id 3, or the trend page when there is none. Kind 2
// goes to its own page whatever the reports are.
it.each([
  ['4', [{ id: 3 }, { id: 2 }], `dynamicGlucometeReport?bean={"id":3}&userId=${FATHER}`],
  ['4', [], `dynamicGluecometeDataTrend?userId=${FATHER}`],
  ['2', [], '&deviceType=bloodSugar'],
] as const)('opens a meter of kind %s with the reports %j', async (deviceType, data, end) => {
  const { openMeter, formerMeter } = await open()
  answer('getReprt', { data })
  // Kind 6 has no page, so this call must leave no trace; the single navigation expected below
  // belongs to the second call.
  await openMeter({ ...formerMeter, deviceType: '6' })
  await openMeter({ ...formerMeter, deviceType })
  // Only the tail of the decoded address is compared, cut to the length of the expected text,
  // which leaves out the path and the device data before it.
  await vi.waitFor(() => expect(host.navigations.map(address => decodeURIComponent(address).slice(-end.length))).toEqual([end]))
})
