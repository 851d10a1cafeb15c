import type { Ref } from 'vue'
import { usePageShown } from './usePageShown'
import { usePageTimer } from './usePageTimer'

const STEP_MS = 16

/**
 * Counts `value` up from 0, for a ring that fills. It goes by the clock, so a slow phone takes fewer steps and
 * no longer; on a hidden page it jumps to the end.
 */
export function useCountUp(value: Ref<number>) {
  const { after, cancelAll: stop } = usePageTimer()
  const isShown = usePageShown()

  function start(target: number, durationMs: number) {
    const startedAt = Date.now()
    function step() {
      const elapsedMs = Date.now() - startedAt
      const isDone = elapsedMs >= durationMs || !isShown.value
      value.value = isDone ? target : target * elapsedMs / durationMs
      if (!isDone)
        after(STEP_MS, step)
    }
    stop()
    step()
  }

  return { start, stop }
}
