/*
 * Mounts the chat page's composable on a fake host and checks the address it builds and the titles
 * it sets over time.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useChatPage } from './useChatPage'

afterEach(() => vi.useRealTimers())

it('hands the chat page the session and the conversation', () => {
  const addressFor = (query?: Record<string, string>) => mountPage(useChatPage, query).state.address.value!.split('TUIKit')[1]
  // Signed out, both parameters stay in the address as empty strings, whereas a missing
  // conversationID is dropped.
  expect(addressFor()).toBe('?userId=&token=')
  signInAs(FATHER)
  expect(addressFor()).toBe(`?userId=${FATHER}&token=demo-token-${FATHER}-1`)
  expect(addressFor({ conversationID: 'C2Cman_601' })).toBe(`?userId=${FATHER}&token=demo-token-${FATHER}-1&conversationID=C2Cman_601`)
})

it('bears the title that the chat page posts, until it is left', () => {
  vi.useFakeTimers()
  const { state, unload } = mountPage(useChatPage)
  vi.advanceTimersByTime(500)
  state.receive(['商城客服', '别的'])
  vi.advanceTimersByTime(700)
  state.receive([''])
  vi.advanceTimersByTime(700)
  // The page is left before this title's 700 ms are over, so it never reaches the bar.
  state.receive(['周静'])
  unload()
  vi.runAllTimers()
  expect(host.titles).toEqual(['消息', '商城客服', '消息'])
})
