import { watch } from 'vue'
import { inBackground } from '@/api/background'
import { useAppEvent } from '@/hooks/useAppEvent'
import { usePageShown } from '@/hooks/usePageShown'
import { usePageTimer } from '@/hooks/usePageTimer'
import { lastPaymentTime, NEWS_MS } from './recentPayments'

const SHORTEST_WAIT_MS = 3000

/**
 * For whatever shows what was bought, or offers it: looks again until a payment made just now must have been heard of.
 * The user has not asked for that, so `load` must leave alone what he has typed, ticked or scrolled to. He hears nothing
 * of what it asks before its first `await`; what it asks later goes through `inBackground` again.
 */
export function usePaymentNews(load: () => unknown) {
  const isShown = usePageShown()
  const { after, cancelAll } = usePageTimer()

  function look() {
    cancelAll()
    const age = Date.now() - lastPaymentTime()
    if (!isShown.value || age > NEWS_MS)
      return
    // Less and less often: as a rule the news comes at once.
    after(Math.max(SHORTEST_WAIT_MS, age / 2), async () => {
      // Another question would make a slow answer void.
      await Promise.resolve(inBackground(load)).catch(failure => console.warn('查询支付结果失败', failure))
      look()
    })
  }
  look()
  watch(isShown, look)
  // The wallet may tell of a payment after he has gone back.
  useAppEvent('savedLate', look)
}
