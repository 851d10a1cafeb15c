import type { Point, StageBar, StageLayout } from './layout'
import type { SleepStageItem } from '@/domain/sleep/sleepStages'
import { computed, getCurrentInstance, shallowRef, watch } from 'vue'
import { placeSleepStages } from '@/domain/sleep/sleepStages'
import { useMeasuredCanvas } from '@/hooks/useMeasuredCanvas'
import { barAt, layOutStages, tooltipOf } from './layout'
import { paintStages } from './paintStages'

type ScreenPoint = Pick<Touch, 'clientX' | 'clientY'>
/** A touch or a click: the framework gives a click its touches too. */
type Pointing = Partial<ScreenPoint> & { changedTouches?: ArrayLike<ScreenPoint> }

export function useStageChart(list: () => SleepStageItem[]) {
  const component = getCurrentInstance()!.proxy
  const stages = computed(() => placeSleepStages(list()))
  const selected = shallowRef<StageBar>()
  /** Of the last painting. */
  let layout: StageLayout | undefined
  /** Where the chart and the finger are on the screen. */
  let corner: Point | undefined
  let finger: Point | undefined

  const { canvasId, redraw } = useMeasuredCanvas((pen, size) => {
    layout = layOutStages(stages.value, size)
    paintStages(pen, layout, selected.value?.middle)
  })

  function select() {
    if (!layout || !corner || !finger)
      return
    const bar = barAt(layout, { x: finger.x - corner.x, y: finger.y - corner.y })
    // A finger that moves within one stage paints nothing.
    if (bar?.stage !== selected.value?.stage)
      selected.value = bar
  }

  function follow(event: Pointing) {
    const { clientX: x, clientY: y } = event.changedTouches?.[0] ?? event
    finger = x === undefined || y === undefined ? undefined : { x, y }
    select()
  }

  function press(event: Pointing) {
    // The page may have scrolled since the last touch.
    corner = undefined
    follow(event)
    uni.createSelectorQuery().in(component).select(`#${canvasId}`).boundingClientRect((found) => {
      const { left = 0, top = 0 } = (found ?? {}) as UniApp.NodeInfo
      corner = { x: left, y: top }
      select()
    }).exec()
  }

  const deselect = () => void (selected.value = undefined)
  watch(stages, deselect)

  const tooltip = computed(() => selected.value && tooltipOf(layout!, selected.value))
  return { canvasId, hasStages: computed(() => stages.value.length > 0), tooltip, press, follow, deselect, redraw }
}
