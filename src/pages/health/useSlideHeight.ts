import { onShow } from '@dcloudio/uni-app'
import { computed, getCurrentInstance, nextTick, ref, watch } from 'vue'
import { usePageTimer } from '@/hooks/usePageTimer'

/** By then a slow phone has laid out a card with its pictures. */
const SETTLING_MS = 500
/** In px: less than this of a slide shows only its margin. */
const SLIVER = 2

/**
 * The height of a swiper whose slides each hold a `.plan-cell`: that of the current one, and while they move,
 * that of the tallest in sight. It is 0 until they are measured.
 */
export function useSlideHeight(swiper: { slides: unknown[], current: number }, onMeasured: (firstHeight: number) => void) {
  const component = getCurrentInstance()!.proxy
  const timer = usePageTimer()
  const cells = ref<{ width: number, height: number }[]>([])
  const restingAt = ref(swiper.current)
  /** How many slides a finger has pulled into sight; negative for earlier ones. */
  const pulled = ref(0)

  const height = computed(() => {
    const ends = [swiper.current, restingAt.value, restingAt.value + pulled.value]
    const inSight = cells.value.filter((_, index) => index >= Math.min(...ends) && index <= Math.max(...ends))
    return Math.max(0, ...inSight.map(cell => cell.height))
  })

  function measure() {
    uni.createSelectorQuery().in(component).selectAll('.plan-cell').boundingClientRect((found) => {
      const measured = found as typeof cells.value | null
      // A hidden page has no sizes.
      if (!measured?.[0]?.height)
        return
      cells.value = measured.map(({ width, height }) => ({ width, height }))
      onMeasured(measured[0].height)
    }).exec()
  }

  async function measureNowAndLater() {
    await nextTick()
    measure()
    timer.cancelAll()
    // On phones the cards are drawn a moment after the swiper.
    timer.after(50, measure)
    timer.after(SETTLING_MS, () => {
      measure()
      // A hidden swiper may never report the end of its move.
      if (!pulled.value)
        settle()
    })
  }

  /** `dx` is how far the slides are from where they last rested, in px. */
  function follow(dx = 0) {
    const width = cells.value[0]?.width
    if (width)
      pulled.value = Math.sign(dx) * Math.ceil((Math.abs(dx) - SLIVER) / width)
  }

  function settle() {
    restingAt.value = swiper.current
    pulled.value = 0
  }

  watch([() => swiper.slides, () => swiper.current], measureNowAndLater, { immediate: true })
  onShow(measureNowAndLater)

  return { height, follow, settle }
}
