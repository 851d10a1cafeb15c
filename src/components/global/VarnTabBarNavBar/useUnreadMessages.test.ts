import { expect, it, vi } from 'vitest'
import { emitAppEvent } from '@/events'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useUnreadMessages } from './useUnreadMessages'

/** An intercepted answer needs no timer, so it has been handled when the next one fires. */
const answered = () => new Promise(resolve => setTimeout(resolve))

function openTab() {
  signInAs(FATHER)
  appCache.set('msgUnReadCount', 7)
  return mountPage(useUnreadMessages).state
}

it.each([
  [{ data: { count: '90', imCount: 9 } }, '99', 99],
  [{ data: { count: 99, imCount: 1 } }, '99+', 100],
  [{ data: { count: 5 } }, '', 0],
  [{ code: 500 }, '7', 7],
])('shows the cached count, then for %j the badge "%s"', async (answer, text, cached) => {
  host.intercept = () => envelope(answer)
  const { badge } = openTab()
  expect(badge.value).toBe('7')
  await answered()
  expect([badge.value, appCache.get('msgUnReadCount')]).toEqual([text, cached])
})

it('asks once for all tabs, and again at the next show', async () => {
  const tabs = [openTab(), openTab()]
  emitAppEvent('loadGetUnreadMessageCount')
  await vi.waitFor(() => expect(tabs.map(tab => tab.badge.value)).toEqual(['3', '3']))
  expect(host.requests).toHaveLength(1)

  host.intercept = () => envelope({ data: { count: 0, imCount: 1 } })
  emitAppEvent('loadGetUnreadMessageCount')
  await answered()
  expect([tabs[0].badge.value, host.requests.length]).toEqual(['1', 2])
})

it('after a sign-out drops a late answer, asks nothing more and opens nothing', async () => {
  host.intercept = () => envelope({ data: { count: 1, imCount: 1 } })
  const { badge, openMessages } = openTab()
  openMessages()
  storage.remove('token')
  await answered()
  emitAppEvent('loadGetUnreadMessageCount')
  openMessages()
  await answered()
  expect([badge.value, host.requests.length, host.navigations]).toEqual(['7', 1, ['navigateTo /chat/pages/index/index']])
})
