import type { InjectionKey, Ref } from 'vue'
import { getCurrentInstance, inject, provide, ref, watch } from 'vue'

const ROWS_PER_PART = 20
/** Rows this many screens above or below are there already when a flick brings them into sight. */
const SCREENS_AHEAD = 2
const SCROLL_TOP: InjectionKey<Ref<number>> = Symbol('scrollTop')

/** The rows for each `ListPart` of a long list, and the place of the first of them. */
export function partsOf<Row>(rows: Row[]) {
  return Array.from({ length: Math.ceil(rows.length / ROWS_PER_PART) }, (_, index) => {
    const start = index * ROWS_PER_PART
    return { start, rows: rows.slice(start, start + ROWS_PER_PART) }
  })
}

/** For the area that scrolls: tells its parts where it stands, every half screen. */
export function useScrolledParts() {
  const scrollTop = ref(0)
  provide(SCROLL_TOP, scrollTop)
  return (top: number) => {
    if (Math.abs(top - scrollTop.value) > uni.getWindowInfo().windowHeight / 2)
      scrollTop.value = top
  }
}

/** Whether the part is near the screen, and the room that it takes meanwhile. Its template has a `.list-part`. */
export function useListPart() {
  const component = getCurrentInstance()!.proxy
  const scrollTop = inject(SCROLL_TOP, ref(0))
  const isNear = ref(true)
  /** `top` is counted from where the list begins. */
  const place = ref({ top: 0, height: 0 })

  function update() {
    const { windowHeight } = uni.getWindowInfo()
    const top = place.value.top - scrollTop.value
    isNear.value = top < windowHeight * (1 + SCREENS_AHEAD) && top + place.value.height > -windowHeight * SCREENS_AHEAD
  }

  watch(scrollTop, (scrolled) => {
    if (!isNear.value)
      return update()
    uni.createSelectorQuery().in(component).select('.list-part').boundingClientRect((found) => {
      const { top = 0, height = 0 } = (found ?? {}) as UniApp.NodeInfo
      // A hidden page has no heights.
      if (!height)
        return
      place.value = { top: top + scrolled, height }
      update()
    }).exec()
  })

  return { isNear, place }
}
