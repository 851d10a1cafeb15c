import { ref } from 'vue'
import { usePageTimer } from './usePageTimer'

/** Counts `time` down once a second; at 0 it stops and is full again. It ends with its page or component. */
export function useCountdown(seconds: number) {
  const time = ref(seconds)
  /** Ask this before sending another code: during the first second `time` is still full. */
  const running = ref(false)
  const { after, cancelAll } = usePageTimer()

  function pause() {
    cancelAll()
    running.value = false
  }

  function reset() {
    time.value = seconds
  }

  function start() {
    cancelAll()
    running.value = true
    after(1000, tick)
  }

  function tick() {
    if (--time.value > 0)
      return after(1000, tick)
    pause()
    reset()
  }

  return { time, running, start, pause, reset }
}
