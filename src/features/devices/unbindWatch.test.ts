/*
 * Plays out a race: a connection request is still waiting for the user's settings when the watch
 * is unbound, and the settings then arrive with the old watch in them. The runtime's connect and
 * unbindDevice are mocked, so the test sees only whether they are called.
 */
import { expect, it, vi } from 'vitest'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { requestWatchConnect } from '@/services/watchConnection'
import { useUserStore } from '@/store/modules/user'
import { FATHER, personById } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { unbindWatch } from './unbindWatch'

it('resets the watch, and does not link it again because an answer still names it', async () => {
  signInAs(FATHER)
  const store = useUserStore()
  // Has to be read before the unbinding, while the settings still name the watch.
  const former = JSON.stringify((await store.getUserSettings()).data)
  const runtime = await loadWatchRuntime()
  const connect = vi.spyOn(runtime, 'connect').mockResolvedValue(undefined)
  const reset = vi.spyOn(runtime, 'unbindDevice').mockResolvedValue(undefined)

  let answer: undefined | (() => void)
  host.intercept = ({ url }) => {
    if (!url.includes('index/setup'))
      return
    // Only the first settings request is held back. A later one fails, so the cleared userInfo
    // expected below can't come from a fresh answer.
    if (answer)
      return envelope({ code: 500, msg: '繁忙' })
    return new Promise(resolve => answer = () => resolve(envelope({ data: JSON.parse(former) })))
  }
  const { bluetooth: deviceId, deviceType, watchType } = personById(FATHER)
  const connecting = requestWatchConnect()
  // Unbinding any sooner would miss the race, as no request would be pending yet.
  await vi.waitUntil(() => answer)
  expect(await unbindWatch(deviceId!)).toBe(true)
  answer!()
  await connecting

  expect(connect).not.toHaveBeenCalled()
  expect(reset).toHaveBeenCalledWith({ deviceId, boundWatch: { deviceType, watchType } })
  expect(store.userInfo).toMatchObject({ watchType: -1, bluetooth: null })
})
