import type { EChartsType } from 'echarts/core'

/** In px: a finger that has moved this far has dragged the chart or scrolled the page. */
const MOVED = 10

type Touches = ArrayLike<{ clientX: number, clientY: number }>
interface ScreenTouch { touches: Touches, changedTouches: Touches }

/**
 * Makes a press of any length a tap, since that is how the elderly tap. uni-echarts takes one of 200 ms or more for a
 * drag, which it ends by lifting the pointer once more far off the canvas: that hides the tooltip, and no item is tapped.
 */
export function longPressAsTap() {
  // Places on the screen: when the page scrolls, the canvas moves with the finger.
  let start: Touches[number] | undefined
  let wasStill = false

  function onTouchStart({ touches }: ScreenTouch) {
    start = touches.length === 1 ? touches[0] : undefined
    wasStill = false
  }

  function onTouchEnd({ changedTouches }: ScreenTouch) {
    const end = changedTouches[0]
    wasStill = !!start && Math.hypot(end.clientX - start.clientX, end.clientY - start.clientY) < MOVED
  }

  function attach(chart: EChartsType) {
    const canvas = chart.getZr()
    let pressed = { zrX: 0, zrY: 0 }
    canvas.on('mousedown', ({ offsetX, offsetY }) => void (pressed = { zrX: offsetX, zrY: offsetY }))
    canvas.on('mouseup', ({ offsetX }) => {
      if (!wasStill || offsetX <= chart.getWidth())
        return
      wasStill = false
      for (const step of ['mousedown', 'mousemove', 'mouseup', 'click'] as const)
        canvas.handler.dispatch(step, { ...pressed, preventDefault() {}, stopPropagation() {} })
    })
  }

  return { onTouchStart, onTouchEnd, attach }
}
