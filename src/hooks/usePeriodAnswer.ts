import { markRaw } from 'vue'
import { withoutIndicator } from '@/api/background'
import { useLoaded } from '@/hooks/useLoaded'

/** In ms. An answer that comes within it replaces the last one without a spinner in between. */
const BLINK = 200

/**
 * What `request` makes of the chosen period. The last period's answer stays under the new date for a blink at most,
 * and a late one is dropped. The person needs no such care: a view lives and ends with one.
 */
export function usePeriodAnswer<Period, Answer extends object>(request: (period: Period) => Promise<Answer>) {
  let period: Period
  let isRefresh = false
  // An answer is replaced as a whole, and may list thousands of readings.
  const { data: answer, status, load } = useLoaded(async (): Promise<{ data: Answer }> => {
    const keepsSame = isRefresh
    const next = markRaw(await request(period)) as Answer
    const shown: Answer | undefined = answer.value
    return { data: keepsSame && shown && JSON.stringify(next) === JSON.stringify(shown) ? shown : next }
  })

  function reload() {
    isRefresh = false
    return load()
  }

  /** For what the user may be reading: it stays uncovered until the new answer has come, and one that says the same leaves a chart where he has dragged it. */
  function refresh(chosen = period) {
    period = chosen
    isRefresh = true
    return withoutIndicator(load)
  }

  function choose(chosen: Period) {
    period = chosen
    status.value = 'loading'
    const outdated = answer.value
    setTimeout(() => {
      if (answer.value === outdated && status.value !== 'loaded')
        answer.value = undefined
    }, BLINK)
    return reload()
  }

  return { answer, status, choose, reload, refresh }
}
