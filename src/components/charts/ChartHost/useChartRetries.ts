import { onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { usePageTimer } from '@/hooks/usePageTimer'

const MAX_RETRIES = 5

/** A chart that could not be made gets a fresh canvas after ever longer pauses. The old one goes during the pause: in WeChat a new `key` would not replace it. */
export function useChartRetries() {
  const isPausing = ref(false)
  const hasGivenUp = ref(false)
  const { after } = usePageTimer()
  let retries = 0

  function retry() {
    console.warn('图表初始化失败')
    hasGivenUp.value = retries === MAX_RETRIES
    if (hasGivenUp.value)
      return
    isPausing.value = true
    after(100 * ++retries, () => isPausing.value = false)
  }

  function startOver() {
    retries = 0
    hasGivenUp.value = false
  }
  // Under another page there is nothing to measure, so the retries may have been spent there.
  onShow(startOver)

  return { isPausing, hasGivenUp, retry, startOver }
}
