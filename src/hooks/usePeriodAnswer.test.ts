import { beforeEach, expect, it, vi } from 'vitest'
import { usePeriodAnswer } from './usePeriodAnswer'

beforeEach(() => void vi.useFakeTimers())

/** A view that shows 2024. */
async function openView() {
  const calls: Record<number, { answer: () => void, fail: () => void }> = {}
  const view = usePeriodAnswer((year: number) => new Promise<{ year: number }>((resolve, reject) => {
    calls[year] = { answer: () => resolve({ year }), fail: () => reject(new Error('offline')) }
  }))
  async function shownAfter(ms: number) {
    await vi.advanceTimersByTimeAsync(ms)
    return [view.status.value, view.answer.value?.year]
  }
  view.choose(2024)
  calls[2024].answer()
  await shownAfter(1000)
  return { ...view, calls, shownAfter }
}

it('goes straight from one answer to a quick next one', async () => {
  const { choose, calls, shownAfter } = await openView()
  choose(2025)
  expect(await shownAfter(100)).toEqual(['loading', 2024])
  calls[2025].answer()
  expect(await shownAfter(1000)).toEqual(['loaded', 2025])
})

it('clears the old figures after a blink, however fast he taps on, and drops a late answer', async () => {
  const { choose, calls, shownAfter } = await openView()
  choose(2025)
  await shownAfter(150)
  choose(2026)
  expect(await shownAfter(150)).toEqual(['loading', undefined])
  calls[2025].answer()
  expect(await shownAfter(0)).toEqual(['loading', undefined])
  calls[2026].answer()
  expect(await shownAfter(0)).toEqual(['loaded', 2026])
})

it('does not leave the last period\'s figures under one that failed to load, and tries that one again', async () => {
  const { choose, reload, calls, shownAfter } = await openView()
  choose(2025)
  calls[2025].fail()
  expect(await shownAfter(300)).toEqual(['failed', undefined])
  reload()
  calls[2025].answer()
  expect(await shownAfter(0)).toEqual(['loaded', 2025])
})
