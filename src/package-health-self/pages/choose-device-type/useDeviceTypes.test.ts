/*
 * Runs the device type choice in a mounted page against the demo phone and server. Each case
 * starts signed in as the same user, calls one of the add actions, and then reads what reached the
 * host: dialogs, toasts and navigations. The scanner, the camera permission and Bluetooth are set
 * beforehand, since the actions consult them on their way.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { takeBluetooth } from '~demo/devices/switches'
import { setPermission } from '~demo/phone/permissions'
import { demoCodes, setNextScan } from '~demo/phone/scanner'
import { FATHER, SERIAL_NUMBERS } from '~demo/server/data/cast'
import { currentBindings } from '~demo/server/devices/meters'
import { attachDialog } from '~tests/unit/dialog'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useDeviceTypes } from './useDeviceTypes'

beforeEach(() => void signInAs(FATHER))

/**
 * The flag is text because it arrives through the page's query.
 */
function open(isWatchBinded = 'true') {
  return mountPage(() => {
    const types = useDeviceTypes()
    return { ...types, popup: attachDialog(types.dialog) }
  }, { isWatchBinded }).state
}

it('lets only a user without a watch add one', async () => {
  const { add, popup } = open()
  add.wearable()
  expect(await popup.tap('确定')).toBe('您已经绑定了手表，请先解绑后再绑定新表')
  await open('false').add.wearable()
  expect(host.navigations).toEqual(['navigateTo /package-health/pages/basic-info/index'])
})

it('asks for no body data where no watch can be connected', async () => {
  takeBluetooth()
  await open('false').add.wearable()
  expect([host.modals.map(({ content }) => content), host.navigations]).toEqual([['当前系统暂不支持蓝牙设备，请使用其他手机进行绑定'], []])
})

it('binds a mattress by its code alone, and goes back', async () => {
  // The way back waits 1500 ms after the success toast, so the clock is moved by hand below.
  vi.useFakeTimers()
  host.pages = [{ route: 'list' }, { route: 'types' }]
  const { add } = open()
  // The first code holds no mattress number, the second holds one that the server doesn't know,
  // and the third is good. Each failure has to release the submit lock, or the next scan would not
  // start.
  for (const code of [demoCodes.freeMeter.text, 'IMEI:1,SN:M0', demoCodes.mattress.text]) {
    setNextScan(code)
    await add.care()
  }
  // The unknown number accounts for two of the four toasts.
  expect(toastTexts()).toEqual(['该码无效，请重新扫描', 'SN号不存在', 'SN号不存在', '绑定成功'])
  expect(currentBindings().at(-1)).toMatchObject({ sn: SERIAL_NUMBERS.mattress, personId: FATHER })
  await vi.advanceTimersByTimeAsync(1500)
  expect(host.navigations).toEqual(['navigateBack 1'])
})

it('opens no scanner without the camera', async () => {
  setPermission('camera', 'denied')
  await open().add.care()
  expect(host.modals.map(({ content }) => content)).toEqual(['需要访问您的相机权限以拍照'])
})
