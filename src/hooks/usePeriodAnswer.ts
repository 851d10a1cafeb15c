import { markRaw } from 'vue'
import { useLoaded } from '@/hooks/useLoaded'

/** In ms. An answer that comes within it replaces the last one without a spinner in between. */
const BLINK = 200

/**
 * What `request` makes of the chosen period. The last period's answer stays under the new date for a blink at most,
 * and a late one is dropped. The person needs no such care: a view lives and ends with one.
 */
export function usePeriodAnswer<Period, Answer extends object>(request: (period: Period) => Promise<Answer>) {
  let period: Period
  // An answer is replaced as a whole, and may list thousands of readings.
  const { data: answer, status, load } = useLoaded(async () => ({ data: markRaw(await request(period)) as Answer }))

  function choose(chosen: Period) {
    period = chosen
    status.value = 'loading'
    const outdated = answer.value
    setTimeout(() => {
      if (answer.value === outdated)
        answer.value = undefined
    }, BLINK)
    return load()
  }

  return { answer, status, choose, reload: load }
}
