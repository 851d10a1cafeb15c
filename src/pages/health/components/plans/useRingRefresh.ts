import { onShow } from '@dcloudio/uni-app'
import { nextTick, ref, watch } from 'vue'
import { usePageTimer } from '@/hooks/usePageTimer'

const SECOND_TRY_MS = 120

/** Gives the `ref` for a card's ring, and has the ring drawn anew whenever it comes into sight: a hidden canvas may have lost its picture. */
export function useRingRefresh(card: { data: object, planSlideActive?: boolean }) {
  const ring = ref<{ redraw: () => unknown }>()
  const { after } = usePageTimer()
  const redraw = () => ring.value?.redraw()

  async function refresh() {
    if (card.planSlideActive === false)
      return
    await nextTick()
    redraw()
    after(SECOND_TRY_MS, redraw)
  }

  watch(() => [card.data, card.planSlideActive], refresh, { deep: true, immediate: true })
  onShow(refresh)

  return ring
}
