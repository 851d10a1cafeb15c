import { getCurrentInstance, nextTick, onMounted, ref, watch } from 'vue'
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

interface Jump {
  index: number
  /** Where the section stood when it was last measured. */
  target?: number
  /** Before that the page is on its way, however long a busy phone takes. */
  hasArrived?: boolean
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
  /** The latest one, until somebody scrolls on. */
  let jump: Jump | undefined
  /** The tabs don't follow a scroll that a tap has set off. */
  let isJumping = false

  /** Gives nothing while the page is covered: a jump would scroll the page above it. */
  async function measure() {
    if (!isShown.value)
      return undefined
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

  const isAway = (position: number) => Math.abs(scrollTop - position) > NEAR
  const placeOf = (index: number, { sections, end }: Layout) => Math.max(0, Math.min(sections[index] ?? 0, end))

  function follow(position: number) {
    // On the web a covered page hears the next one's jump to the top.
    if (!isShown.value)
      return
    scrollTop = position
    if (jump?.target !== undefined && !isAway(jump.target))
      jump.hasArrived = true
    if (!layout)
      return
    isStuck.value = position >= layout.strip
    if (!isJumping)
      current.value = sectionAt(position, layout)
  }

  function atRest(act: () => unknown) {
    const before = scrollTop
    timer.after(REST_MS, () => scrollTop === before ? act() : atRest(act))
  }

  /** Puts the section right under the strip, and again while the cards above it still change their height. */
  async function jumpTo(index: number) {
    const own: Jump = jump = { index }
    current.value = index
    isJumping = true
    timer.cancelAll()

    async function correct(corrections: number) {
      const measured = await measure()
      if (own !== jump)
        return
      const wanted = measured ? placeOf(index, measured) : scrollTop
      // Somebody who has scrolled on must not be pulled back.
      if (own.hasArrived && isAway(own.target!) && isAway(wanted)) {
        jump = undefined
        isJumping = false
        return follow(scrollTop)
      }
      if (!measured || corrections > MOST_CORRECTIONS) {
        isJumping = false
        return
      }
      if (own.target === undefined || Math.abs(wanted - own.target) > NEAR) {
        own.target = wanted
        own.hasArrived = !isAway(wanted)
        if (Math.abs(wanted - scrollTop) > 1)
          uni.pageScrollTo({ scrollTop: wanted, duration: SCROLL_MS })
      }
      isJumping = !own.hasArrived
      timer.after(SETTLE_MS, () => atRest(() => correct(corrections + 1)))
    }

    await nextTick()
    await correct(0)
  }

  /** Call it when the page has grown or shrunk. The section that was jumped to stays under the strip until somebody scrolls. */
  async function contentChanged() {
    await nextTick()
    const measured = await measure()
    if (measured && jump?.hasArrived && jump.index === current.value && !isAway(jump.target!) && isAway(placeOf(jump.index, measured)))
      await jumpTo(jump.index)
  }
  onMounted(contentChanged)
  watch(isShown, contentChanged)

  /** Call it when the user himself has opened or closed a part: nothing may move under his finger. */
  async function partToggled() {
    const former = jump
    jump = undefined
    isJumping = false
    await contentChanged()
    // The section still keeps its place when the cards above it come late, unless that would move the page now.
    if (!jump && former?.hasArrived && layout && !isAway(placeOf(former.index, layout)))
      jump = former
  }

  return { current, isStuck, follow, jumpTo, contentChanged, partToggled }
}
