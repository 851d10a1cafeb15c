import { onMounted, ref } from 'vue'
import { usePageTimer } from './usePageTimer'

/** Pages have no frame callback on phones, so this is a little more than one frame. */
const FIRST_PAINT_MS = 20

/** Turns true once the page's head has been painted. A rich page puts what lies below behind it with `v-if`, and so shows sooner. */
export function useAfterFirstPaint() {
  const isPainted = ref(false)
  const { after } = usePageTimer()
  onMounted(() => after(FIRST_PAINT_MS, () => isPainted.value = true))
  return isPainted
}
