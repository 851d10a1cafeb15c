import { onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { usePageTimer } from '@/hooks/usePageTimer'

const MAX_RETRIES = 5

/** A chart that could not be made gets a fresh canvas, keyed by `attempt`, after ever longer pauses. */
export function useChartRetries() {
  const attempt = ref(0)
  const hasGivenUp = ref(false)
  const { after } = usePageTimer()
  let retries = 0

  function retry() {
    console.warn('图表初始化失败')
    if (retries < MAX_RETRIES)
      after(100 * ++retries, () => attempt.value++)
    else
      hasGivenUp.value = true
  }

  function startOver() {
    retries = 0
    hasGivenUp.value = false
  }
  // Under another page there is nothing to measure, so the retries may have been spent there.
  onShow(startOver)

  return { attempt, hasGivenUp, retry, startOver }
}
