/*
 * Checks the way from the share sheet to the poster preview, and the saving of the poster there. A
 * signed-in user, a guest and a page that makes its own poster each take a different path through
 * `choosePoster`. The emitted events, toasts and navigations of the simulated host show what the
 * user would see.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { setPermission } from '~demo/phone/permissions'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { usePosterPreview } from './usePosterPreview'
import { useShareMethod } from './useShareMethod'

const LOGIN = '/package-login/pages/login/index?formType=1'
const emit = vi.fn()

/**
 * Hands out `props` too, so that a test can change the key while a poster is being made.
 */
function sheet(posterGenerateFn?: () => Promise<string>) {
  const props = { posterGenerateFn, posterKey: 1, loginUrl: LOGIN }
  return { props, ...useShareMethod(props, emit) }
}

beforeEach(() => emit.mockReset())

it('makes one poster for each key, also when the key changes meanwhile', async () => {
  signInAs(FATHER)
  // The path carries the number of the call, which tells a new poster from a kept one.
  const generate = vi.fn(async () => `/tmp/poster-${generate.mock.calls.length}.png`)
  const { props, posterImage, showsPreview, choosePoster } = sheet(generate)
  const first = choosePoster()
  props.posterKey = 2
  // The second choice comes while the first is under way and returns at once, hence a single
  // 'close'.
  await Promise.all([first, choosePoster()])
  expect([posterImage.value, showsPreview.value, host.loading]).toEqual(['/tmp/poster-1.png', true, undefined])
  expect(emit.mock.calls).toEqual([['close']])

  // The kept poster belongs to key 1, so key 2 needs a new one; the choice after that reuses it.
  await choosePoster()
  await choosePoster()
  expect(posterImage.value).toBe('/tmp/poster-2.png')
  expect(generate).toHaveBeenCalledTimes(2)
})

it('says why there is no poster, keeps the sheet, and tries again', async () => {
  signInAs(FATHER)
  // The second failure has no message, which brings up the general text.
  const generate = vi.fn().mockRejectedValueOnce(new Error('获取分享二维码失败')).mockRejectedValueOnce({}).mockResolvedValue('/tmp/poster.png')
  const { showsPreview, choosePoster } = sheet(generate)
  await choosePoster()
  await choosePoster()
  expect(toastTexts()).toEqual(['获取分享二维码失败', '生成海报失败'])
  // No 'close' was emitted, and the loading sign is gone after a failure as well.
  expect([emit.mock.calls, showsPreview.value, host.loading]).toEqual([[], false, undefined])
  await choosePoster()
  expect(showsPreview.value).toBe(true)
})

it('tells a guest what he misses, unless the page makes the poster itself', async () => {
  const { showsLoginTip, showsPreview, choosePoster, makePoster, goToLogin } = sheet(async () => '/tmp/poster.png')
  await choosePoster()
  expect([showsLoginTip.value, showsPreview.value]).toEqual([true, false])
  goToLogin()
  expect(host.navigations).toEqual([`navigateTo ${LOGIN}`])
  // Called directly, `makePoster` does not ask for a login.
  await makePoster()
  expect([showsLoginTip.value, showsPreview.value]).toEqual([false, true])

  emit.mockReset()
  // Without a function to make the poster the page is told at once, before any question of login.
  const ownPoster = sheet()
  await ownPoster.choosePoster()
  expect([emit.mock.calls, ownPoster.showsLoginTip.value]).toEqual([[['create-poster']], false])
})

it('saves a poster once there is one, and names a missing permission', async () => {
  const close = vi.fn()
  await usePosterPreview({ posterImage: '' }, close).save()
  const { save } = usePosterPreview({ posterImage: '/tmp/poster.png' }, close)
  // The failure is put down to the permission, and the preview stays open for the next attempt.
  setPermission('album', 'denied')
  await save()
  expect(close).not.toHaveBeenCalled()
  setPermission('album', 'granted')
  await save()
  expect(toastTexts()).toEqual(['海报绘制中，请稍等', '保存海报失败，请检查是否授权', '已保存'])
  expect(close).toHaveBeenCalledOnce()
})
