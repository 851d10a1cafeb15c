import type { DefaultPlanRecord } from '@/domain/plans/plans'
import { computed, ref, watch } from 'vue'
import { useCountUp } from '@/hooks/useCountUp'
import { usePageTimer } from '@/hooks/usePageTimer'
import { colors } from '@/theme'
import { toPercent } from '@/utils/numbers'

// The drawing's units are rpx. Its ring box is 372 by 323, with a margin of 12 for the stroke.
const CENTRE = { x: 186, y: 161.5 }
const RADIUS = 154
const START_ANGLE = 0.75 * Math.PI
const FULL_SWEEP = 1.5 * Math.PI

const START_DELAY_MS = 200
const MS_PER_PERCENT = 40

function arc(sweep: number, stroke: string) {
  const pointAt = (angle: number) => `${(CENTRE.x + RADIUS * Math.cos(angle)).toFixed(2)} ${(CENTRE.y + RADIUS * Math.sin(angle)).toFixed(2)}`
  const path = `M ${pointAt(START_ANGLE)} A ${RADIUS} ${RADIUS} 0 ${sweep > Math.PI ? 1 : 0} 1 ${pointAt(START_ANGLE + sweep)}`
  return `<path d="${path}" fill="none" stroke="${stroke}" stroke-width="22" stroke-linecap="round"/>`
}

export function gaugePicture(percent: number, planId: DefaultPlanRecord['id']) {
  const gradientId = `hwRg_${String(planId ?? 0).replace(/[^\w-]/g, '_')}`
  const svg = [
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="-12 -12 396 347" overflow="visible">',
    `<defs><linearGradient id="${gradientId}" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="372" y2="0">`,
    `<stop offset="0%" stop-color="${colors.ring.end}"/><stop offset="100%" stop-color="${colors.ring.start}"/></linearGradient></defs>`,
    arc(FULL_SWEEP, colors.ring.track),
    percent > 0 ? arc(toPercent(percent) / 100 * FULL_SWEEP, `url(#${gradientId})`) : '',
    '</svg>',
  ]
  return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg.join(''))}`
}

/** The gauge of a weight plan. It fills anew with each record, unless it already shows that record's progress. */
export function useWeightGauge(plan: () => DefaultPlanRecord) {
  const shownPercent = ref(0)
  const animation = useCountUp(shownPercent)
  const delay = usePageTimer()

  function fill() {
    const { progress } = plan()
    const target = toPercent(progress)
    animation.stop()
    if (progress !== shownPercent.value)
      animation.start(target, target * MS_PER_PERCENT)
  }

  function stopCanvasAnimation() {
    delay.cancelAll()
    animation.stop()
    shownPercent.value = 0
  }

  watch(plan, () => delay.after(START_DELAY_MS, fill), { deep: true, immediate: true, flush: 'post' })

  return { shownPercent, picture: computed(() => gaugePicture(shownPercent.value, plan().id)), stopCanvasAnimation }
}
