import type { MaybeRefOrGetter } from 'vue'
import { readonly, ref, toValue, watch } from 'vue'
import { usePageTimer } from './usePageTimer'

/**
 * The milliseconds left until `deadline`, a moment in milliseconds; 0 from then on, and for one that can't be read.
 * It reads the clock, so it is right also after the phone has slept, and it changes as each full second passes.
 */
export function useTimeLeft(deadline: MaybeRefOrGetter<number>) {
  const timeLeft = ref(0)
  const { after, cancelAll } = usePageTimer()

  function update() {
    cancelAll()
    timeLeft.value = Math.max(0, toValue(deadline) - Date.now()) || 0
    if (timeLeft.value)
      after(timeLeft.value % 1000 + 1, update)
  }
  watch(() => toValue(deadline), update, { immediate: true })

  return readonly(timeLeft)
}
