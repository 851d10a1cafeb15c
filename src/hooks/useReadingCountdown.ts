import { computed, ref } from 'vue'
import { usePageTimer } from './usePageTimer'

/** For a text that has to be before the user's eyes for a while: `start` it once the text is there, and let him agree when `isOver`. It runs once. */
export function useReadingCountdown(seconds: number) {
  const secondsLeft = ref(seconds)
  const { after } = usePageTimer()
  let hasStarted = false

  function tick() {
    if (--secondsLeft.value > 0)
      after(1000, tick)
  }

  function start() {
    if (!hasStarted)
      after(1000, tick)
    hasStarted = true
  }

  return { secondsLeft, isOver: computed(() => secondsLeft.value <= 0), start }
}
