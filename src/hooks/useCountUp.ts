import type { Ref } from 'vue'
import { usePageTimer } from './usePageTimer'

const STEP_MS = 16

/** Counts `value` up from 0 in even steps, for a ring that fills. */
export function useCountUp(value: Ref<number>) {
  const { after, cancelAll: stop } = usePageTimer()

  function start(target: number, durationMs: number) {
    function step(elapsedMs: number) {
      const isDone = elapsedMs >= durationMs
      value.value = isDone ? target : target * elapsedMs / durationMs
      if (!isDone)
        after(STEP_MS, () => step(elapsedMs + STEP_MS))
    }
    stop()
    step(0)
  }

  return { start, stop }
}
