import { beforeEach, expect, it, vi } from 'vitest'
import { appHideListeners } from '@/utils/appHideListeners'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { usePageTrack } from './usePageTrack'

const sent = () => host.requests.map(request => request.data)
const hideApp = () => appHideListeners.forEach(listener => listener('appHide'))
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 8) })
  appHideListeners.clear()
})

it('reports the entry at once, and the total visible time at the background and at the close', async () => {
  const page = mountPage(() => usePageTrack({ enterEvent: 'view', stayEvent: 'stay' }))
  await pass(10_000)
  hideApp()
  page.hide()
  await pass(60_000)
  page.show()
  await pass(5000)
  page.unload()
  await pass(0)

  expect(sent().map(event => [event.eventId, event.durationMs])).toEqual([['view', null], ['stay', 10_000], ['stay', 15_000]])
  expect(appHideListeners.size).toBe(0)
})

it.each([0, 3000])('reports a stay of %i ms once when the page is covered and never shown again', async (ms) => {
  const page = mountPage(() => usePageTrack({ stayEvent: 'stay' }))
  await pass(ms)
  page.hide()
  await pass(8000)
  hideApp()
  page.unload()
  await pass(0)

  expect(sent()).toMatchObject([{ eventId: 'stay', durationMs: ms }])
})

it('dates a manual entry at the load, sends it once, and asks for the context at each event', async () => {
  let bizId = ''
  const { state } = mountPage(() => usePageTrack({ enterEvent: 'view', manualEnter: true, buildTrackContext: () => ({ bizType: 'CARD', bizId }) }))
  await pass(2000)
  bizId = '7'
  state.reportEnterTrack()
  state.reportEnterTrack()
  state.reportClickEvent('save', { bizId: 8 })
  await pass(0)

  expect(sent()).toMatchObject([
    { eventId: 'view', eventTime: '2024-03-05 08:00:00', bizType: 'CARD', bizId: '7' },
    { eventId: 'save', eventTime: '2024-03-05 08:00:02', bizType: 'CARD', bizId: '8' },
  ])
})
