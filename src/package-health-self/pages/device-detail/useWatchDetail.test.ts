/*
 * Checks unbinding, deleting and locating a watch, with the Bluetooth runtime mocked and the back
 * end played by the demo server. The page is opened either with an entry from the server's list or
 * with none, in which case it loads its own record. Actions that ask something are awaited
 * together with the tap that answers them, because they don't settle before it.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { disconnectWatch, unbindWatchDevice } from '@/bluetooth/runtime'
import { FATHER } from '~demo/server/data/cast'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useWatchDetail } from './useWatchDetail'

// Only the runtime is replaced; the unbinding code above it is real, and the calls to these two
// mocks show which way it took.
vi.mock('@/bluetooth/runtime', () => ({ disconnectWatch: vi.fn(async () => {}), unbindWatchDevice: vi.fn(async () => {}) }))

beforeEach(() => {
  vi.clearAllMocks()
  signInAs(FATHER)
})

const watches = async () => (await ApiModel.user.GetUserBindDevices({ userId: FATHER })).data!.watchList!

function open(entry?: Parameters<typeof useWatchDetail>[0]) {
  return mountPage(() => {
    const detail = useWatchDetail(entry)
    return { ...detail, popup: attachDialog(detail.dialog), resetPopup: attachDialog(detail.resetDialog) }
  }).state
}

it.each([[true, '无法找回'], [false, '将会保留']])('with the reset %s it says "%s", and lets go of the watch', async (resets, warning) => {
  const [entry] = await watches()
  const { unbind, wantsReset, popup, resetPopup } = open(entry)
  const cancelled = unbind()
  // The first attempt is cancelled with the reset ticked, to show further down that the tick
  // doesn't carry over to the next one.
  wantsReset.value = true
  await Promise.all([cancelled, resetPopup.tap('取消')])

  const done = unbind()
  expect(wantsReset.value).toBe(false)
  // Set only after unbind has begun, since each attempt clears the choice at its start.
  wantsReset.value = resets
  await resetPopup.tap('确认解绑')
  expect(await popup.tap('确认解绑')).toContain(warning)
  await done
  // With a reset the watch gets the unbind command for its address and no separate disconnect;
  // without one it is merely disconnected.
  expect([vi.mocked(unbindWatchDevice).mock.calls, vi.mocked(disconnectWatch).mock.calls]).toEqual(resets ? [[[entry.mac]], []] : [[], [[{ reason: 'unbind-device' }]]])
  await vi.waitFor(() => expect([toastTexts(), host.navigations.length]).toEqual([['解绑成功'], 1]))
})

it('has no record after a failed load; after the retry it asks once, and stays when the back end declines', async () => {
  host.intercept = () => envelope({ code: 500 })
  const { watch, status, load, unbind, popup } = open()
  await vi.waitUntil(() => status.value === 'failed')
  expect(watch.value).toBeUndefined()
  host.intercept = undefined
  await load()

  host.intercept = () => envelope({ data: false })
  // Without an entry from the opener there is just the short question, so one tap is enough.
  await Promise.all([unbind(), popup.tap('确认解绑')])
  // The back end answered false, so the record stays bound and the page stays open.
  expect([toastTexts().at(-1), watch.value?.bindStatus, host.navigations]).toEqual(['解绑失败', 1, []])
  expect(disconnectWatch).not.toHaveBeenCalled()
})

it('deletes a Huawei watch by itself on Android', async () => {
  const { remove, popup } = open((await watches())[1])
  await Promise.all([remove(), popup.tap('确认删除')])
  expect((await watches()).map(watch => watch.deviceType)).toEqual(['T1', 'GJ-SH-01'])
})

it('leads to the location once that is allowed, and to the permission before', async () => {
  const { locate, popup } = open((await watches())[2])
  // Without data the location counts as not allowed, which leads to the question and then to the
  // permission page.
  host.intercept = () => envelope({ data: null })
  await Promise.all([locate(), popup.tap('确定')])
  host.intercept = () => envelope({ data: { isLocation: 1 } })
  await locate()
  await vi.waitFor(() => expect(host.navigations).toEqual([expect.stringContaining('watchLocationAuth?isLocation=0'), expect.stringContaining('watch-location')]))
})
