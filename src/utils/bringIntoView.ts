import type { ComponentPublicInstance } from 'vue'

/** Room for the bars that lie over a page at its top and its bottom. */
const BARS_PX = 140
const SCROLL_MS = 300

/** Scrolls the page just as far as a part of a component needs to be seen. WeChat finds the part only from within its component. */
export function bringIntoView(component: ComponentPublicInstance | null, selector: string) {
  const query = uni.createSelectorQuery().in(component)
  query.select(selector).boundingClientRect()
  query.selectViewport().scrollOffset(() => {})
  query.exec(([part, page]: [{ top: number, bottom: number } | null, { scrollTop: number }]) => {
    if (!part)
      return
    const above = part.top - BARS_PX
    const below = part.bottom - (uni.getWindowInfo().windowHeight - BARS_PX)
    // Of a part that is higher than the room, its beginning counts.
    const distance = above < 0 ? above : Math.min(above, Math.max(0, below))
    if (distance)
      uni.pageScrollTo({ scrollTop: Math.max(0, page.scrollTop + distance), duration: SCROLL_MS })
  })
}
