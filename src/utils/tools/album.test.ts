import { describe, expect, it } from 'vitest'
import { savedMedia } from '~demo/phone/album'
import { permissionLog, setPermission } from '~demo/phone/permissions'
import { setSystem } from '~demo/phone/profile'
import { host } from '~tests/unit/host'
import { saveMediaToAlbum } from './album'

const address = 'https://mobile.demo.test/mobile/static/exercise.mp4'

describe('saveMediaToAlbum', () => {
  it('saves a local file without downloading', async () => {
    expect(await saveMediaToAlbum('/tmp/poster.png')).toEqual({ success: true, message: '保存成功' })
    expect(savedMedia()).toEqual([{ filePath: '/tmp/poster.png', kind: 'image' }])
    expect(host.requests).toEqual([])
  })

  it('downloads an address first, behind the indicator', async () => {
    let indicator
    host.intercept = () => {
      indicator = host.loading
      return { statusCode: 200 }
    }
    await saveMediaToAlbum(address, 'video')
    expect([indicator, host.loading]).toEqual(['正在下载...', undefined])
    expect(savedMedia()).toEqual([{ filePath: '/tmp/exercise.mp4', kind: 'video' }])
  })

  it.each([
    [{ statusCode: 404 }, { message: '下载失败' }],
    [{ errMsg: 'downloadFile:fail timeout' }, { errMsg: 'downloadFile:fail timeout' }],
  ])('saves nothing when the download ends with %o', async (answer, error) => {
    host.intercept = () => answer
    await expect(saveMediaToAlbum(address)).rejects.toMatchObject(error)
    expect([host.loading, savedMedia()]).toEqual([undefined, []])
  })

  it.each([[true, '请开启权限后重试', 1], [false, '用户取消授权', 0]])('offers the settings when the album is denied; confirmed: %s', async (confirms, message, settingsOpened) => {
    setSystem('ios')
    setPermission('album', 'denied')
    host.confirmsModals = confirms
    await expect(saveMediaToAlbum(address)).rejects.toThrow(message)
    expect([permissionLog().settingsOpened, host.requests]).toEqual([settingsOpened, []])
  })

  it('rejects an empty address, and with the system\'s reason when saving fails', async () => {
    await expect(saveMediaToAlbum('')).rejects.toThrow('地址不能为空')
    setPermission('album', 'denied')
    await expect(saveMediaToAlbum('/tmp/poster.png')).rejects.toThrow('saveImageToPhotosAlbum:fail auth denied')
  })
})
