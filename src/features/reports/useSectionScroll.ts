import { getCurrentInstance, nextTick, onMounted, ref } from 'vue'
import { usePageShown } from '@/hooks/usePageShown'
import { usePageTimer } from '@/hooks/usePageTimer'

interface Box { top: number, height: number }

/** Scroll positions of the page, in px. */
interface Layout {
  /** Where the strip of tabs has just stuck. */
  strip: number
  /** Where each section stands right under the strip. */
  sections: number[]
  end: number
}

const SCROLL_MS = 300
/** A jump has mostly landed by then. On the web it takes as many frames as it should take milliseconds by tens. */
const SETTLE_MS = 380
/** A page that has not moved for so long has come to rest. */
const REST_MS = 100
/** Cards above a section may grow for as many rounds after a jump to it. */
const MOST_CORRECTIONS = 5
const NEAR = 4
/** What stays free between the strip and the section. */
const GAP = 12

/**
 * Keeps a sticky strip of tabs and the sections under it in step. The template has a `.report-body` that holds all of the page,
 * a `.report-strip-place` of no height right before the `.report-strip`, and a `.report-section` for each tab.
 * `stickyTop` is the strip's own, in px.
 */
export function useSectionScroll(stickyTop = 0) {
  const component = getCurrentInstance()!.proxy
  const isShown = usePageShown()
  const timer = usePageTimer()
  const current = ref(0)
  const isStuck = ref(false)
  let scrollTop = 0
  let layout: Layout | undefined
  let latestJump = 0
  /** The tabs don't follow a scroll that a tap has set off. */
  let isJumping = false
  /** Where the latest jump has left the page. */
  let landed: { index: number, position: number } | undefined

  function measure() {
    return new Promise<Layout | undefined>((resolve) => {
      const query = uni.createSelectorQuery().in(component)
      query.select('.report-body').boundingClientRect()
      query.select('.report-strip-place').boundingClientRect()
      query.select('.report-strip').boundingClientRect()
      query.selectAll('.report-section').boundingClientRect()
      query.exec(([body, place, strip, sections]: [Box | null, Box | null, Box | null, Box[] | null]) => {
        if (body && place && strip && sections) {
          layout = {
            strip: place.top - body.top - stickyTop,
            sections: sections.map(({ top }) => top - body.top - stickyTop - strip.height - GAP),
            end: body.height - uni.getWindowInfo().windowHeight,
          }
        }
        resolve(layout)
      })
    })
  }

  function sectionAt(position: number, { sections, end }: Layout) {
    // However short the last section is, it has its turn at the end.
    if (position >= end - NEAR)
      return sections.length - 1
    return Math.max(0, sections.filter(top => top <= position + NEAR).length - 1)
  }

  const placeOf = (index: number, { sections, end }: Layout) => Math.max(0, Math.min(sections[index] ?? 0, end))

  function follow(position: number) {
    // On the web a covered page hears the next one's jump to the top.
    if (!isShown.value)
      return
    scrollTop = position
    if (!layout)
      return
    isStuck.value = position >= layout.strip
    if (!isJumping)
      current.value = sectionAt(position, layout)
  }

  const isAway = (position: number) => Math.abs(scrollTop - position) > NEAR

  function atRest(act: () => unknown) {
    const before = scrollTop
    timer.after(REST_MS, () => scrollTop === before ? act() : atRest(act))
  }

  /** Puts the section right under the strip, and again while the cards above it still change their height. */
  async function jumpTo(index: number) {
    const jump = ++latestJump
    current.value = index
    isJumping = true
    landed = undefined
    timer.cancelAll()
    let target: number | undefined

    async function correct(corrections: number) {
      const measured = await measure()
      if (jump !== latestJump)
        return
      const wanted = measured ? placeOf(index, measured) : scrollTop
      // Somebody who has scrolled on, be it while the page was still moving, must not be pulled back.
      if (target !== undefined && isAway(target) && isAway(wanted)) {
        isJumping = false
        return follow(scrollTop)
      }
      if (!measured || corrections > MOST_CORRECTIONS) {
        isJumping = false
        landed = { index, position: scrollTop }
        return
      }
      isJumping = target === undefined || Math.abs(wanted - target) > NEAR
      target = wanted
      if (isJumping && Math.abs(wanted - scrollTop) > 1)
        uni.pageScrollTo({ scrollTop: wanted, duration: SCROLL_MS })
      timer.after(SETTLE_MS, () => atRest(() => correct(corrections + 1)))
    }

    await nextTick()
    await correct(0)
  }

  /** Call it when the page has grown or shrunk. The section that was jumped to stays under the strip until somebody scrolls. */
  async function contentChanged() {
    await nextTick()
    const measured = await measure()
    if (measured && landed?.index === current.value && !isAway(landed.position) && isAway(placeOf(landed.index, measured)))
      await jumpTo(landed.index)
  }
  onMounted(contentChanged)

  return { current, isStuck, follow, jumpTo, contentChanged }
}
