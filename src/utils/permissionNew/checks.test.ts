/*
 * Drives the three permission checks against a simulated phone and compares the guides shown, the
 * requests sent and the error codes. The Android app comes first, where the checks ask for
 * themselves; then the platforms where the system asks; then location, which also depends on a
 * service that can be off.
 */
import { describe, expect, it, vi } from 'vitest'
import { permissionLog, setLocationService, setPermission } from '~demo/phone/permissions'
import { setSystem } from '~demo/phone/profile'
import { host, toastTexts } from '~tests/unit/host'
import { checkAlbumPermission, checkCameraPermission, checkLocationPermission } from './checks'

const guides = () => host.modals.map(modal => `${modal.content} [${modal.confirmText}]`)
const refusal = (code: number, message: string) => ({ name: 'PermissionError', code, message })

describe('in the Android app', () => {
  // 33 is the first level with the images permission. Level 0 falls below it and so takes the
  // older name.
  it.each([[33, 'READ_MEDIA_IMAGES'], [32, 'READ_EXTERNAL_STORAGE'], [0, 'READ_EXTERNAL_STORAGE']])(
    'at level %i explains, asks for %s, and then asks no more',
    async (androidSdkLevel, name) => {
      setSystem('android', { androidSdkLevel })
      // The first call explains and asks. The second finds the permission granted and returns
      // before any guide, hence one guide and one request below.
      expect([await checkAlbumPermission(), await checkAlbumPermission()]).toEqual([true, true])
      expect(guides()).toEqual(['需要访问您的相册权限以选择图片 [去授权]'])
      expect(permissionLog().androidRequests).toEqual([`android.permission.${name}`])
    },
  )

  // Both kinds of denial end in the same error; only the plain one brings a toast, from
  // `requestAndroidPermission`.
  it.each([['denied', ['权限未授权']], ['deniedAlways', []]] as const)('once %s, leads through the settings until it is granted there', async (decision, toasts) => {
    setPermission('camera', decision)
    await expect(checkCameraPermission()).rejects.toMatchObject(refusal(1003, '授权失败'))
    expect(toastTexts()).toEqual(toasts)
    // The first attempt has left its mark in the storage, so this one goes to the settings without
    // a second request.
    await expect(checkCameraPermission()).rejects.toMatchObject(refusal(1005, '请开启权限后重试'))

    setPermission('camera', 'granted')
    expect(await checkCameraPermission()).toBe(true)
    expect(guides()).toEqual(['需要访问您的相机权限以拍照 [去授权]', '请在系统设置中开启相机权限 [去设置]'])
    expect(permissionLog()).toEqual({ androidRequests: ['android.permission.CAMERA'], settingsOpened: 1 })
  })

  // The mark is stored only after consent, so the later attempt may still ask the system.
  it('does not spend its one request on a user who cancels the explanation', async () => {
    host.confirmsModals = false
    await expect(checkCameraPermission()).rejects.toMatchObject(refusal(1002, '用户取消授权'))
    expect(permissionLog().androidRequests).toEqual([])
    host.confirmsModals = true
    expect(await checkCameraPermission()).toBe(true)
  })

  it('reports a failure of the check itself with its cause', async () => {
    const cause = new Error('storage broken')
    // The check reads the storage before it explains anything, so this error escapes from the
    // middle of it and gets wrapped.
    vi.spyOn(uni, 'getStorageSync').mockImplementation(() => {
      throw cause
    })
    await expect(checkAlbumPermission()).rejects.toMatchObject({ ...refusal(1001, 'App权限检查异常'), originalError: cause })
  })
})

describe('where the system asks by itself', () => {
  it.each([['ios', 'app'], ['harmony', 'app'], ['android', 'mp-weixin']] as const)('on %s in %s only a denial brings a guide', async (system, uniPlatform) => {
    setSystem(system, { uniPlatform })
    expect(await Promise.all([checkCameraPermission(), checkAlbumPermission(), checkLocationPermission()])).toEqual([true, true, true])
    expect(guides()).toEqual([])

    setPermission('camera', 'denied')
    // The cause is the whole set of authorisations as read at the check.
    await expect(checkCameraPermission()).rejects.toMatchObject({ code: 1005, originalError: { cameraAuthorized: 'denied' } })
    expect(await checkAlbumPermission()).toBe(true)
    expect(guides()).toEqual(['请在系统设置中开启相机权限 [去设置]'])
  })
})

describe('checkLocationPermission', () => {
  // With both at fault the permission comes first, and the service is mentioned only once the
  // permission is granted. The settings open only after a confirmation.
  it.each([
    ['denied', true, '请在系统设置中开启定位权限', refusal(1005, '请开启权限后重试'), 1],
    ['granted', true, '请在系统设置中开启定位服务', refusal(1005, '请开启服务后重试'), 1],
    ['granted', false, '请在系统设置中开启定位服务', refusal(1002, '用户取消授权'), 0],
  ] as const)('with the service off and the permission %s, confirmed: %s', async (decision, confirms, text, error, settingsOpened) => {
    setPermission('location', decision)
    setLocationService(false)
    host.confirmsModals = confirms
    await expect(checkLocationPermission()).rejects.toMatchObject(error)
    expect(guides()).toEqual([`${text} [去设置]`])
    expect(permissionLog().settingsOpened).toBe(settingsOpened)
  })
})
