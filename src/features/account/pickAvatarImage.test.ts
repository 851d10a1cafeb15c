import { describe, expect, it } from 'vitest'
import { setPermission } from '~demo/phone/permissions'
import { host } from '~tests/unit/host'
import { pickAvatarImage } from './pickAvatarImage'

describe('pickAvatarImage', () => {
  it.each([[0, '拍照', 'camera', '相机'], [1, '从相册选择', 'album', '相册']])('entry %i, %s, opens the %s after its permission', async (choice, label, source, word) => {
    host.actionSheetChoice = choice
    expect(await pickAvatarImage()).toMatchObject({ tempFilePaths: ['/tmp/photo.png'] })
    expect(host.actionSheets[0].itemList[choice]).toBe(label)
    expect(host.modals[0].content).toContain(`需要访问您的${word}权限，用于`)
    expect(host.imageChoosers).toMatchObject([{ count: 1, sourceType: [source] }])
  })

  it('gives the caller\'s reason in both guides, and false without the permission', async () => {
    setPermission('camera', 'deniedAlways')
    const desText = '用于拍摄化验单'
    expect([await pickAvatarImage({ desText }), await pickAvatarImage({ desText })]).toEqual([false, false])
    expect(host.modals).toMatchObject([{ content: desText, confirmText: '去授权' }, { content: desText, confirmText: '去设置' }])
    expect(host.imageChoosers).toEqual([])
  })

  it('does not reject when the user leaves the chooser or the sheet', async () => {
    host.chosenImages = []
    expect(await pickAvatarImage()).toEqual({ errMsg: 'chooseImage:fail cancel' })
    host.actionSheetChoice = -1
    expect(await pickAvatarImage()).toBeNull()
  })
})
