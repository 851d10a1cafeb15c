/*
 * Drives the meter panel against the demo server with a dialog that the test taps. Each case opens
 * the panel for a meter the server knows, answers its question and then looks at the requests, the
 * toasts, the navigation and the meter's record. Covered are unbinding by three kinds of panel,
 * deleting a former meter after a failed try, and the addresses of the histories.
 */
import type { MeterPanelKind } from './useMeterPanel'
import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { appCache } from '@/utils/cache'
import { FATHER, FATHERS_SCALE } from '~demo/server/data/cast'
import { attachDialog } from '~tests/unit/dialog'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMeterPanel } from './useMeterPanel'

const meters = async () => (await ApiModel.user.GetUserBindDevices({ userId: FATHER })).data!.deviceList!

/**
 * Two pages are on the stack, so that there is one to go back to. The meter is found by its code
 * and its binding, as one code can belong to a bound and a former meter.
 */
async function open(deviceType: MeterPanelKind, code: string, bindStatus = 1) {
  signInAs(FATHER)
  host.pages = [{ route: 'package-health-self/pages/device-list/index' }, { route: 'detail' }]
  const deviceInfo = (await meters()).find(meter => meter.deviceType === code && meter.bindStatus === bindStatus)!
  const { state } = mountPage(() => {
    const panel = useMeterPanel({ deviceInfo, deviceType })
    return { ...panel, popup: attachDialog(panel.dialog) }
  })
  // `remove` waits for the dialog, so the tap has to run beside it; awaiting `remove` first would
  // never end.
  const answer = (button: string) => Promise.all([state.remove(), state.popup.tap(button)])
  // Reads the server anew; undefined means that the record is gone.
  return { ...state, answer, onRecord: async () => (await meters()).find(({ id }) => id === deviceInfo.id) }
}

// The fourth column names the option that carries the agreeing button's text: for "bp" that is the
// cancelling one. The last lists the fields of the request.
it.each([
  ['bp', '1', '确定', 'cancelText', ['sn', 'userId']],
  ['bodyFatScale', '3', '确定', 'confirmText', ['sn', 'userId', 'mac']],
  ['fourInOneMain', '5', '确认', 'confirmText', ['sn']],
] as const)('%s is unbound by its own button, and by neither "取消" nor the back key', async (kind, code, button, place, sent) => {
  const { answer, remove, popup, onRecord } = await open(kind, code)
  await answer('取消')
  await Promise.all([remove(), popup.dismiss()])
  expect(await onRecord()).toMatchObject({ bindStatus: 1 })

  await answer(button)
  expect(popup.options.value[place]).toBe(button)
  // The round trip through JSON drops undefined fields, such as a missing `mac`, which would
  // otherwise count as keys.
  expect(Object.keys(JSON.parse(JSON.stringify(host.requests.find(({ url }) => url.endsWith('device/unBind'))!.data)))).toEqual(sent)
  expect(await onRecord()).toMatchObject({ bindStatus: 0 })
  // Otherwise a measurement would wait for the scale that is gone.
  expect((appCache.get('user-info') || undefined)?.bodyFatMac).toBe(kind === 'bodyFatScale' ? null : FATHERS_SCALE.mac)
  // Leaving comes some time after the toast, hence the longer wait.
  await vi.waitFor(() => expect([toastTexts(), host.navigations]).toEqual([['解绑成功'], ['navigateBack 1']]), 3000)
})

it('deletes a former meter at the second try, and asks no more while it leaves', async () => {
  const { answer, remove, facts, onRecord } = await open('bp', '1', 0)
  expect(facts.value.map(({ label }) => label)).toEqual(['设备名称', 'SN号', '解绑时间'])
  // The first try meets a server error, and the record must survive it for the second.
  host.intercept = () => ({ statusCode: 502 })
  await answer('确认删除')
  host.intercept = undefined
  await answer('确认删除')
  // No tap goes with this call: a question here would leave it waiting for good.
  await remove()
  expect([toastTexts(), host.navigations, await onRecord()]).toEqual([['请求出错，请稍后重试！', '网络异常，请稍后重试', '删除成功'], [], undefined])
  await vi.waitFor(() => expect(host.navigations).toEqual(['navigateBack 1']), 3000)
})

// Without a `bodyFatScale` the scale's history gets -1. The glucometer's type is the fixed 2,
// although the meter opened here has code 1; "twoInOne" passes on its own code, 7.
it.each([
  ['bodyFatScale', '3', `weightDataTendencyPage?userId=${FATHER}&bodyFatScale=-1`],
  ['bloodSugar', '1', `glucometerHistory?type=2&userId=${FATHER}`],
  ['twoInOne', '7', 'fourInOneHistoryData?type=7'],
] as const)('opens the history of %s', async (kind, code, address) => {
  (await open(kind, code)).openHistory()
  // Only the last part of the path is compared, together with the query.
  expect(host.navigations[0].split('/').pop()).toBe(address)
})
