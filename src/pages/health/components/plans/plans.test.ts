/*
 * Checks the header texts of the plan cards, the percentage of the half ring, the picture and
 * movement of the weight gauge, and the redrawing of rings. Gauge and ring run on fake timers
 * inside a mounted page, so a test can step through time, hide or unload the page and see which
 * timers are left.
 */
import type { DefaultPlanRecord } from '@/domain/plans/plans'
import { describe, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { PlanType } from '@/domain/plans/plans'
import { mountPage } from '~tests/unit/page'
import { ringPercent } from './halfRing'
import { planHeaderOf } from './planHeader'
import { useRingRefresh } from './useRingRefresh'
import { gaugePicture, useWeightGauge } from './weightGauge'

// A missing status counts as over, being neither running nor waiting. Weight keeps its arrow
// whatever the status, while sleep loses it once the plan no longer runs.
it.each([
  [PlanType.Weight, 1, '第3/30天', true],
  [PlanType.Glucose, 0, '未开始', true],
  [PlanType.Sleep, 1, '第3天', true],
  [PlanType.Sleep, 2, '已过期', false],
  [PlanType.Diet, undefined, '已结束', false],
])('heads a plan of type %d and status %s with %s', (planType, status, statusText, hasArrow) => {
  expect(planHeaderOf(planType, { status, currentDay: 3, totalDay: 30 })).toMatchObject({ statusText, hasArrow })
})

// Where a progress is given the items play no part: 0 stays 0 beside 3 of 4, and 120 is held to
// 100 with no items at all.
it.each([[-1, 3, 4, 75], [-1, 3, 0, 0], [Number.NaN, 5, 4, 100], [0, 3, 4, 0], [120, 0, 0, 100]])('fills the half ring for progress %d and %d of %d to %d', (progress, done, total, percent) => {
  expect(ringPercent({ progress, done, total })).toBe(percent)
})

describe('the weight gauge', () => {
  // Cuts each arc of the picture down to what follows its radii and rotation: the two SVG flags
  // and the end point. The first match is the track.
  const arcsOf = (percent: number) => decodeURIComponent(gaugePicture(percent, 1)).match(/(?<=A 154 154 0 )[^"]+/g)!

  it('takes the long way round beyond two thirds, and ends with its track', () => {
    const [track] = arcsOf(0)
    expect([arcsOf(0), arcsOf(50), arcsOf(150)]).toEqual([[track], [track, '0 1 186.00 7.50'], [track, track]])
    // The first character is SVG's large-arc flag, which has to turn to 1 once the arc passes a
    // half circle, or the shorter way round would be drawn.
    expect([66, 67].map(percent => arcsOf(percent)[1][0])).toEqual(['0', '1'])
  })

  it('lets no id break the picture', () => {
    // A quote left in the id would end the attribute it stands in, so such characters become
    // underscores.
    expect(decodeURIComponent(gaugePicture(10, 'a."b/1'))).toContain('url(#hwRg_a__b_1)')
  })

  it('fills up to the progress, anew only for another progress, and stops with its card', async () => {
    vi.useFakeTimers()
    const plan = reactive<DefaultPlanRecord>({ progress: 50 })
    const page = mountPage(() => useWeightGauge(() => plan))
    const shownAfter = (ms: number) => vi.advanceTimersByTimeAsync(ms).then(() => page.state.shownPercent.value)
    // The gauge stands at 20 after one second, and by the third it has reached its goal of 50 and
    // stays there.
    expect([await shownAfter(1000), await shownAfter(2000)]).toEqual([20, 50])

    // Another field of the same plan changes here, which must not start the filling again.
    plan.weight = 70
    expect(await shownAfter(300)).toBe(50)
    plan.progress = 150
    // A new progress starts from 0 again, so one second gives 20 once more; 150 stops at 100.
    expect([await shownAfter(1000), await shownAfter(9000)]).toEqual([20, 100])

    plan.progress = 80
    await shownAfter(1000)
    page.unload()
    expect(vi.getTimerCount()).toBe(0)
  })

  it('keeps its pace on a phone that drops steps, and rests on a hidden page', async () => {
    vi.useFakeTimers()
    const page = mountPage(() => useWeightGauge(() => ({ progress: 80 })))
    await vi.advanceTimersByTimeAsync(200)
    // Moves the clock on without running a timer, as if steps had been dropped. The single step
    // that follows must make up for the lost two seconds.
    vi.setSystemTime(Date.now() + 2000)
    await vi.advanceTimersToNextTimerAsync()
    expect(page.state.shownPercent.value).toBeCloseTo(50, 0)

    // On a hidden page one more step goes straight to the goal and leaves no timer behind.
    page.hide()
    await vi.advanceTimersToNextTimerAsync()
    expect([page.state.shownPercent.value, vi.getTimerCount()]).toEqual([80, 0])
  })
})

it('redraws a ring when its slide or its page comes into sight, and never on another slide', async () => {
  vi.useFakeTimers()
  const card = reactive({ data: { score: 80 }, planSlideActive: false })
  const page = mountPage(() => useRingRefresh(card))
  const redraw = vi.fn()
  page.state.value = { redraw }
  async function redrawsAfter(change: () => unknown) {
    // Clearing first makes the count that of this one change; running all timers lets in the
    // delayed redraws.
    redraw.mockClear()
    change()
    await vi.runAllTimersAsync()
    return redraw.mock.calls.length
  }
  // The order matters: the slide starts out of sight, where showing the page draws nothing. Once
  // it is active, each change leads to two redraws.
  expect(await redrawsAfter(page.show)).toBe(0)
  expect(await redrawsAfter(() => card.planSlideActive = true)).toBe(2)
  expect(await redrawsAfter(() => card.data.score++)).toBe(2)
  expect(await redrawsAfter(page.show)).toBe(2)
})
