import type { LoadStatus } from '@/hooks/useLoaded'
import { computed, ref, watch } from 'vue'
import { appCache } from '@/utils/cache'

const DEFAULT_HEIGHT_RPX = 645

/**
 * The room that the plan cards take. They arrive late and stand above the tiles, which they would push away
 * under the user's finger: so the room that they took last time is held until they are loaded and measured.
 */
export function usePlanPlace(plans: { slides: unknown[], status: LoadStatus }) {
  const lastTime = appCache.get('health-plans-place') || { count: 0, height: uni.upx2px(DEFAULT_HEIGHT_RPX) }
  const heldHeight = ref<number | undefined>(lastTime.height)
  const count = computed(() => plans.slides.length || (plans.status === 'loading' ? lastTime.count : 0))

  function takeHeight(height: number) {
    heldHeight.value = undefined
    appCache.set('health-plans-place', { count: plans.slides.length, height })
  }

  watch(() => plans.status === 'loaded' && !plans.slides.length, hasNone => hasNone && appCache.remove('health-plans-place'))

  return { count, heldHeight, takeHeight }
}
