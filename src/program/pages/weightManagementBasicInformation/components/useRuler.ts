import { computed, getCurrentInstance, ref, watch } from 'vue'
import { RULER_PX_PER_UNIT, rulerValue } from '@/domain/plans/body'
import { useMeasuredCanvas } from '@/hooks/useMeasuredCanvas'
import { paintRuler } from './paintRuler'

/** Of a finger or, in a browser, of a mouse. */
interface Pointing {
  touches?: ArrayLike<{ clientX: number }>
  changedTouches?: ArrayLike<{ clientX: number }>
  clientX?: number
}

/** In px. A finger that taps is never quite still. */
const TAP_SLACK = 2

const xOf = ({ touches, changedTouches, clientX }: Pointing) => (touches?.[0] ?? changedTouches?.[0])?.clientX ?? clientX ?? 0

export function useRuler(props: { modelValue: number, min: number, max: number }, report: (value: number) => void) {
  const component = getCurrentInstance()!.proxy!
  /** Where the ruler's 0 lies, in px from the left of its canvas. */
  const offset = ref(0)
  let drag: { start: number, last: number, isTap: boolean } | undefined

  const { canvasId, canvas } = useMeasuredCanvas((pen, size) => paintRuler(pen, size, { offset: offset.value, min: props.min, max: props.max }))
  const middle = computed(() => (canvas.value?.width ?? 0) / 2)
  /** What lies under the pointer; nothing before the ruler has a size. */
  const pointed = computed(() => canvas.value && rulerValue(canvas.value.width, offset.value))

  function moveTo(x: number) {
    offset.value = Math.min(Math.max(x, middle.value - props.max * RULER_PX_PER_UNIT), middle.value - props.min * RULER_PX_PER_UNIT)
  }
  const pointAt = (value: number) => moveTo(middle.value - value * RULER_PX_PER_UNIT)

  // A ruler that has changed its size keeps what was under the pointer.
  watch(middle, (middle, before) => before ? moveTo(offset.value + middle - before) : pointAt(props.modelValue))
  watch(pointed, value => value === undefined || report(value))
  // Its own value comes back rounded, and must not make it jump.
  watch(() => props.modelValue, value => drag || value === pointed.value || pointAt(value))
  watch(() => [props.min, props.max], () => moveTo(offset.value))

  function press(event: Pointing) {
    const x = xOf(event)
    drag = { start: x, last: x, isTap: true }
  }

  function follow(event: Pointing) {
    if (!drag)
      return
    const x = xOf(event)
    drag.isTap &&= Math.abs(x - drag.start) <= TAP_SLACK
    moveTo(offset.value + x - drag.last)
    drag.last = x
  }

  function lift(event: Pointing) {
    if (drag?.isTap) {
      const x = xOf(event)
      uni.createSelectorQuery().in(component).select(`#${canvasId}`).boundingClientRect((box) => {
        // What was tapped comes under the pointer, and the nearest half unit settles there.
        moveTo(offset.value + middle.value - (x - (box as UniApp.NodeInfo).left!))
        pointAt(pointed.value!)
      }).exec()
    }
    drag = undefined
  }

  const cancel = () => void (drag = undefined)

  return { canvasId, press, follow, lift, cancel }
}
