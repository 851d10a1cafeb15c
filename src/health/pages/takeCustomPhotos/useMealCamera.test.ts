import { expect, it, vi } from 'vitest'
import { toDateText } from '@/utils/DateUtils'
import { failNextShot, isCameraOn } from '~demo/phone/camera'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useMealCamera } from './useMealCamera'

it('shoots only when ready, stays after a failed shot, and gives the camera back', async () => {
  const { state, unload } = mountPage(() => useMealCamera({ isLive: true }), { userId: '1002' })
  await state.shoot()
  await vi.waitUntil(() => state.isReady.value)
  failNextShot()
  await state.shoot()
  expect([toastTexts(), host.navigations, host.imageChoosers]).toEqual([['拍照失败，请重试或使用相册选择'], [], []])

  await state.shoot()
  expect(decodeURIComponent(host.navigations[0])).toContain(`addMealPhotoClockin?userId=1002&date=${toDateText(Date.now())}&tempFiles=[{"tempFilePath":"/tmp/shot-1.jpg"}]`)
  unload()
  expect(isCameraOn()).toBe(false)
})

it.each([['5', 5], ['-3', 1], ['abc', 1]])('with maxCount %s offers %i from the album, and hands the first back when opened for nobody', async (maxCount, count) => {
  host.chosenImages = ['/tmp/a.png', '/tmp/b.png']
  await mountPage(() => useMealCamera({ isLive: false }), { maxCount }).state.pickFromAlbum()
  expect([host.imageChoosers, host.events]).toMatchObject([[{ count, sourceType: ['album'] }], [{ name: 'chooseImg', payload: { imgUrl: '/tmp/a.png' } }]])
})

it('hands on no shot over 10 MB', async () => {
  const { state } = mountPage(() => useMealCamera({ isLive: true }), { userId: '1001' })
  host.fileSizes['/tmp/shot-1.jpg'] = 11 * 1024 * 1024
  await vi.waitUntil(() => state.isReady.value)
  await state.shoot()
  expect([toastTexts(), host.navigations]).toEqual([['单张图片不能超过10M'], []])
})
