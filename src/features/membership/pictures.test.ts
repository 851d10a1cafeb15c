/*
 * Covers pictures that wait in named slots until they are uploaded together, and a signature that
 * is handed over through storage by another page. `host` answers the uploads and counts them,
 * which shows what was sent twice.
 */
import { beforeEach, expect, it } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePictureSlots } from './usePictureSlots'
import { useSignaturePage } from './useSignaturePage'

beforeEach(() => signInAs(FATHER))

it('uploads again only what has failed', async () => {
  const slots = usePictureSlots<'front' | 'back' | 'photo' | 'guardian'>()
  // `photo` has its address and is not sent; the empty `guardian` leaves its slot without a
  // picture.
  slots.putStored({ photo: '/stored.png', guardian: '' })
  slots.put('front', '/tmp/front.png')
  await slots.pick('back')
  expect(slots.pathOf('back')).toBe('/tmp/photo.png')

  host.intercept = () => host.requests.length === 1 ? envelope({ code: 500, msg: '存储已满' }) : undefined
  const wanted = ['front', 'back', 'photo', 'guardian'] as const
  expect([await slots.upload(wanted), toastTexts().at(-1)]).toEqual([undefined, '存储已满'])
  const answer = await slots.upload(wanted)
  expect(answer).toEqual({ front: expect.stringContaining('/uploaded/'), back: expect.stringContaining('/uploaded/'), photo: '/stored.png', guardian: '' })
  // Two requests in the first round and one for the failed picture in the second.
  expect(host.requests).toHaveLength(3)

  slots.remove('back')
  expect([slots.pathOf('back'), (await slots.upload(wanted))?.back, host.requests.length]).toEqual(['', '', 3])
})

it('takes a signature only on the way back from its page', () => {
  const signatures: string[] = []
  const leave = (path: string) => [uni.setStorageSync('hasSig', true), uni.setStorageSync('sigUrl', path)]
  // Already in storage before the page is mounted, so it must not be taken.
  leave('/someone-else.png')
  const page = mountPage(() => useSignaturePage(path => signatures.push(path)))
  leave('/also-not.png')
  // The page shows again, but `openSignaturePage` was not called, so this path is ignored as well.
  page.show()
  page.state.openSignaturePage()
  leave('/own.png')
  page.show()
  // Opened once more and left without signing: the earlier path has been cleared from storage, so
  // it is not taken twice.
  page.state.openSignaturePage()
  page.show()
  expect([signatures, uni.getStorageSync('sigUrl')]).toEqual([['/own.png'], ''])
})
