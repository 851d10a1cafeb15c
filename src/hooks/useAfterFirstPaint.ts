import type { InjectionKey, Ref } from 'vue'
import { inject, onMounted, provide, ref, watch } from 'vue'
import { usePageTimer } from './usePageTimer'

/** Pages have no frame callback on phones, so this is a little more than one frame. */
const FIRST_PAINT_MS = 20
const LONGEST_WAIT_MS = 1000
const IS_PAINTED: InjectionKey<Ref<boolean>> = Symbol('isPainted')

/**
 * Turns true once the page's head has been painted. A rich page puts what lies below behind it with `v-if`, and so shows sooner.
 * A head that needs an answer says with `isComplete` when it has it, and holds up the rest for a second at most.
 * The page's components wait with it.
 */
export function useAfterFirstPaint(isComplete = () => true) {
  const ofPage = inject(IS_PAINTED, undefined)
  if (ofPage)
    return ofPage

  const isPainted = ref(false)
  provide(IS_PAINTED, isPainted)
  const { after } = usePageTimer()
  const markPainted = () => isPainted.value = true

  function awaitFrame() {
    // A slow browser may need longer than any timer for that frame. A hidden one paints none.
    if (typeof document !== 'undefined' && document.visibilityState === 'visible')
      requestAnimationFrame(() => after(0, markPainted))
    else
      after(FIRST_PAINT_MS, markPainted)
  }

  onMounted(() => {
    if (isComplete())
      return awaitFrame()
    watch(isComplete, awaitFrame, { once: true, flush: 'post' })
    after(LONGEST_WAIT_MS, markPainted)
  })
  return isPainted
}
