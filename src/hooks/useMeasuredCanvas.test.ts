/*
 * Replaces the canvas calls of `uni` with fakes and moves fake time on, to see when a box is
 * measured and what gets painted. A test changes `screen.box` to play a box that appears late or
 * stays hidden.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { mountPage } from '~tests/unit/page'
import { useMeasuredCanvas } from './useMeasuredCanvas'

beforeEach(() => void vi.useFakeTimers())

/**
 * `paint` only notes its text in `painted`; the context's `draw` copies it to `shown`, so `shown`
 * proves that the picture was really handed over. The boxes carry no `node`, which leads the
 * painting to `createCanvasContext`.
 */
function mountRing() {
  const screen = { box: null as object | null, measurings: 0, shown: '' }
  let painted = ''
  const query = {
    in: () => query,
    select: () => query,
    fields: (_: unknown, answer: (box: unknown) => void) => ({
      exec() {
        screen.measurings++
        answer(screen.box)
      },
    }),
  }
  Object.assign(uni, { createSelectorQuery: () => query, createCanvasContext: () => ({ save() {}, restore() {}, draw: () => screen.shown = painted }) })
  const score = ref(80)
  const page = mountPage(() => useMeasuredCanvas((_, { width, height }) => painted = `${score.value} on ${width}x${height}`))
  return { screen, score, page }
}

it('paints once the box has a size, and again when what it shows changes', async () => {
  const { screen, score } = mountRing()
  // A height under 2 counts as no size yet, so measuring is tried again and nothing is painted.
  screen.box = { width: 140, height: 0 }
  await vi.advanceTimersByTimeAsync(1000)
  expect(screen.shown).toBe('')

  screen.box = { width: 140.6, height: 140 }
  // The longest wait between tries is 60 + 50 × 9 = 510 ms, so 600 ms surely include one. The
  // width 140.6 is rounded down to 140.
  await vi.advanceTimersByTimeAsync(600)
  expect(screen.shown).toBe('80 on 140x140')

  score.value = 95
  // `paint` reads `score` inside a post effect, which runs again only with the next flush.
  await nextTick()
  expect(screen.shown).toBe('95 on 140x140')
})

it('gives up on a box that stays hidden, until it is asked to redraw', async () => {
  const { screen, page } = mountRing()
  // The last settling measurement, at 520 ms, starts the tries afresh; their ten waits add up to
  // 2850 ms, so all is over by about 3370 ms.
  await vi.advanceTimersByTimeAsync(5000)
  expect(vi.getTimerCount()).toBe(0)

  screen.box = { width: 100, height: 50 }
  await page.state.redraw()
  await nextTick()
  expect(screen.shown).toBe('80 on 100x50')
})

it('stops measuring with its component', async () => {
  const { screen, page } = mountRing()
  page.unload()
  await vi.advanceTimersByTimeAsync(5000)
  // The one measurement is that of mounting; unloading clears the retry and both settling timers.
  expect(screen.measurings).toBe(1)
})
