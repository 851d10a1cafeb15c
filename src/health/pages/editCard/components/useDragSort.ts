import { computed, ref, watch } from 'vue'
import { usePageTimer } from '@/hooks/usePageTimer'

interface Point { x: number, y: number }
interface Size { width: number, height: number }

export const COLUMNS = 3
const LONG_PRESS_MS = 350
/** In px. A finger that has moved further before the long press is over scrolls the page. */
const SLOP = 10

/** The place whose cell holds the middle of a card that has been dragged from its own. */
function placeUnder(from: number, moved: Point, cell: Size, count: number) {
  const column = from % COLUMNS + Math.round(moved.x / cell.width)
  const row = Math.floor(from / COLUMNS) + Math.round(moved.y / cell.height)
  const place = row * COLUMNS + column
  return column >= 0 && column < COLUMNS && place >= 0 && place < count ? place : undefined
}

/** Sorts the cells of a grid by dragging. Cells are known by their index in the list, which stays as it is until the release. */
export function useDragSort(count: () => number, measureCell: () => Promise<Size>, onSorted: (order: number[]) => void) {
  const dragged = ref<Point & { index: number }>()
  /** Which cell stands at each place. */
  const order = ref<number[]>([])
  let start: Point | undefined
  let cell: Size | undefined
  const { after, cancelAll } = usePageTimer()

  function stop() {
    cancelAll()
    start = undefined
    dragged.value = undefined
  }

  function press(index: number, point: Point) {
    stop()
    start = point
    after(LONG_PRESS_MS, async () => {
      order.value = Array.from({ length: count() }, (_, place) => place)
      dragged.value = { index, x: 0, y: 0 }
      cell = await measureCell()
    })
  }

  function move(point: Point) {
    if (!start)
      return
    const moved = { x: point.x - start.x, y: point.y - start.y }
    if (!dragged.value)
      return Math.hypot(moved.x, moved.y) > SLOP && stop()

    const { index } = dragged.value
    dragged.value = { index, ...moved }
    const place = cell && placeUnder(index, moved, cell, count())
    if (place !== undefined) {
      const swapped = [...order.value]
      swapped[order.value.indexOf(index)] = order.value[place]
      swapped[place] = index
      order.value = swapped
    }
  }

  function release() {
    const hasChanged = dragged.value && order.value.some((index, place) => index !== place)
    stop()
    if (hasChanged)
      onSorted(order.value)
  }

  // The indices mean other cells then.
  watch(count, stop)

  function styleOf(index: number) {
    const isDragged = dragged.value?.index === index
    const place = dragged.value && !isDragged ? order.value.indexOf(index) : index
    const { x, y } = isDragged ? dragged.value! : { x: 0, y: 0 }
    return `transform:translate(calc(${place % COLUMNS * 100}% + ${x}px),calc(${Math.floor(place / COLUMNS) * 100}% + ${y}px))${isDragged ? ' scale(1.08)' : ''}`
  }

  return { draggedIndex: computed(() => dragged.value?.index), press, move, release, styleOf }
}
