import { expect, it, vi } from 'vitest'
import { mountPage } from '~tests/unit/page'
import { useSectionScroll } from './useSectionScroll'

const LANDED_MS = 400
const LONG = 5000

/** Three sections of 1000 px, the first of which may grow. */
function openReport() {
  const screen = { top: 0, growth: 0 }
  const boxes = () => {
    const [body, second] = [-screen.top, 1000 + screen.growth - screen.top]
    return [{ top: body, height: 3000 + screen.growth }, { top: body, height: 0 }, { top: Math.max(0, body), height: 88 }, [body, second, second + 1000].map(top => ({ top, height: 1000 }))]
  }
  const query = { in: () => query, select: () => query, selectAll: () => query, boundingClientRect: () => query, exec: (answer: (found: unknown) => void) => answer(boxes()) }
  Object.assign(uni, { createSelectorQuery: () => query })
  vi.useFakeTimers()
  const { state, hide, show } = mountPage(useSectionScroll)
  function scrollTo(top: number) {
    screen.top = top
    state.follow(top)
  }
  vi.spyOn(uni, 'pageScrollTo').mockImplementation(options => void setTimeout(scrollTo, 300, options?.scrollTop))
  return { screen, state, scrollTo, hide, show }
}

it.each([
  ['stays under the strip', undefined, 1400, 1],
  ['pulls nobody back who scrolls on as soon as it is there', LANDED_MS, 100, 0],
  ['pulls nobody back who scrolls on later', LONG, 100, 0],
])('a section that was jumped to %s while the cards above it grow', async (_, scrollsAfter, top, section) => {
  const { screen, state, scrollTo } = openReport()
  state.jumpTo(1)
  if (scrollsAfter) {
    await vi.advanceTimersByTimeAsync(scrollsAfter)
    scrollTo(100)
  }
  await vi.advanceTimersByTimeAsync(LONG)
  screen.growth = 500
  state.contentChanged()
  await vi.advanceTimersByTimeAsync(LONG)
  expect([screen.top, state.current.value]).toEqual([top, section])
})

it('leaves the page that covers the report where it is', async () => {
  const { screen, state, hide, show } = openReport()
  state.jumpTo(1)
  await vi.advanceTimersByTimeAsync(LONG)
  hide()
  screen.growth = 500
  state.contentChanged()
  await vi.advanceTimersByTimeAsync(LONG)
  expect(screen.top).toBe(1000 - 88 - 12)

  show()
  await vi.advanceTimersByTimeAsync(LONG)
  expect(screen.top).toBe(1400)
})

it('moves nothing under the finger that opens a card, and still makes up for what comes late above it', async () => {
  const { screen, state } = openReport()
  state.jumpTo(1)
  await vi.advanceTimersByTimeAsync(LONG)
  state.partToggled()
  await vi.advanceTimersByTimeAsync(LONG)
  screen.growth = 500
  state.contentChanged()
  await vi.advanceTimersByTimeAsync(LONG)
  expect(screen.top).toBe(1400)

  screen.growth = 1000
  state.partToggled()
  await vi.advanceTimersByTimeAsync(LONG)
  expect(screen.top).toBe(1400)
})
