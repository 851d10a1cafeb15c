import { beforeEach, expect, it, vi } from 'vitest'
import { failNextShot, isCameraOn } from '~demo/phone/camera'
import { setPermission } from '~demo/phone/permissions'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { useTongueCamera } from './useTongueCamera'

const PERSON = { userName: '王&李50%', age: '68', sex: '1', orderNo: 'KV1' }

beforeEach(() => {
  vi.useFakeTimers()
  host.pages = [{ route: 'a' }, { route: 'b' }]
})

async function openCamera(query: Record<string, string>, isLive = true) {
  const page = mountPage(() => useTongueCamera({ query: { ...PERSON, ...query }, isLive }))
  /** Taps the shutter, and waits until it can be tapped again. */
  async function shoot() {
    await page.state.shoot()
    await vi.advanceTimersByTimeAsync(1000)
  }
  return { ...page, shoot }
}

it('waits for the hint to go, then takes both photos and hands them on', async () => {
  const { state, shoot } = await openCamera({ isFirst: '0' })
  await shoot()
  expect([isCameraOn(), state.showsHint.value]).toEqual([false, true])
  await vi.advanceTimersByTimeAsync(4100)
  expect([isCameraOn(), state.showsHint.value]).toEqual([true, false])

  failNextShot()
  await shoot()
  // The second tap of a shaky finger is no second photo.
  await Promise.all([state.shoot(), state.shoot()])
  await shoot()
  expect(state.isUnder.value).toBe(true)
  await shoot()
  await shoot()
  await vi.advanceTimersByTimeAsync(200)
  expect(toastTexts()).toEqual(['拍照失败，请重试或使用相册选择', '舌面拍照成功', '舌下拍照成功'])
  expect(host.navigations.map(decodeURIComponent)).toEqual(['redirectTo /health/pages/chooseTongeImage/chooseTongeImage?userName=王&李50%&age=68&sex=1&orderNo=KV1&upImg=/tmp/shot-1.jpg&downImg=/tmp/shot-2.jpg'])
})

it.each([
  ['one photo, without a hint', { isFirst: '0', shootingDirection: '2', isEdit: 'true' }, 1, 'shootingDirection', { downImg: expect.any(String), shootingDirection: 2 }],
  ['both', { isFirst: '1' }, 2, 'updateImg', { upImg: expect.any(String), downImg: expect.any(String) }],
])('gives %s back to the page that has asked for them', async (_, query, count, name, payload) => {
  const { shoot } = await openCamera(query)
  await vi.advanceTimersByTimeAsync(count === 1 ? 900 : 5100)
  for (let shots = 0; shots < count; shots++)
    await shoot()
  await vi.advanceTimersByTimeAsync(200)
  expect(host.events).toMatchObject([{ name, payload }])
  expect(host.navigations).toEqual(['navigateBack 1'])
})

it('explains a refused permission, and takes photos from the album all the same', async () => {
  setPermission('camera', 'denied')
  host.chosenImages = ['/tmp/album.jpg']
  const { state } = await openCamera({ isFirst: '0', shootingDirection: '1', isEdit: 'true' })
  await vi.advanceTimersByTimeAsync(900)
  expect([state.isRefused.value, isCameraOn()]).toEqual([true, false])
  await state.pickFromAlbum()
  await vi.advanceTimersByTimeAsync(0)
  expect(host.events).toMatchObject([{ payload: { upImg: '/tmp/album.jpg', shootingDirection: 1 } }])
})

it('opens nothing for a user who has left', async () => {
  const { shoot, unload } = await openCamera({ isFirst: '0' }, false)
  host.chosenImages = ['/tmp/a.jpg']
  await vi.advanceTimersByTimeAsync(5000)
  await shoot()
  await shoot()
  unload()
  await vi.advanceTimersByTimeAsync(5000)
  expect(toastTexts()).toHaveLength(2)
  expect(host.navigations).toEqual([])
})
