import type { InjectionKey, Ref } from 'vue'
import { getCurrentInstance, inject, provide, ref, shallowRef, watch } from 'vue'

const ROWS_PER_PART = 20
/** Rows this many screens above or below are there already when a flick brings them into sight. */
const SCREENS_AHEAD = 2
const REST_MS = 150

/** Where the area that scrolls stands, and whether it has come to rest there. */
interface Position { scrollTop: number, isResting: boolean }

const START: Position = { scrollTop: 0, isResting: true }
const POSITION: InjectionKey<Ref<Position>> = Symbol('position')

/** The rows for each `ListPart` of a long list, and the place of the first of them. */
export function partsOf<Row>(rows: Row[]) {
  return Array.from({ length: Math.ceil(rows.length / ROWS_PER_PART) }, (_, index) => {
    const start = index * ROWS_PER_PART
    return { start, rows: rows.slice(start, start + ROWS_PER_PART) }
  })
}

/** For the area that scrolls: tells its parts where it stands, every half screen and when it comes to rest. */
export function useScrolledParts() {
  const position = shallowRef(START)
  let rest: ReturnType<typeof setTimeout>
  provide(POSITION, position)
  return (scrollTop: number) => {
    clearTimeout(rest)
    rest = setTimeout(() => position.value = { scrollTop, isResting: true }, REST_MS)
    if (Math.abs(scrollTop - position.value.scrollTop) > uni.getWindowInfo().windowHeight / 2)
      position.value = { scrollTop, isResting: false }
  }
}

/** Whether the part is near the screen, and the room that it takes meanwhile. Its template has a `.list-part`. */
export function useListPart() {
  const component = getCurrentInstance()!.proxy
  const position = inject(POSITION, () => shallowRef(START), true)
  const isNear = ref(true)
  /** `top` is counted from where the list begins. */
  const place = ref({ top: 0, height: 0 })

  function update() {
    const { windowHeight } = uni.getWindowInfo()
    const top = place.value.top - position.value.scrollTop
    isNear.value = top < windowHeight * (1 + SCREENS_AHEAD) && top + place.value.height > -windowHeight * SCREENS_AHEAD
  }

  watch(position, ({ scrollTop, isResting }) => {
    // Where a far part was last seen is a good guess. Once the list rests it must be right: after the phone was turned, rows have other heights.
    if (!isNear.value && !isResting)
      return update()
    uni.createSelectorQuery().in(component).select('.list-part').boundingClientRect((found) => {
      const { top = 0, height = 0 } = (found ?? {}) as UniApp.NodeInfo
      // A hidden page has no heights.
      if (!height)
        return
      place.value = { top: top + scrollTop, height: isNear.value ? height : place.value.height }
      update()
    }).exec()
  })

  return { isNear, place }
}
