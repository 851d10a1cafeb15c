import { getCurrentInstance, nextTick, onMounted, ref } from 'vue'
import { measureNavBar } from '@/components/VarnNavBar/barHeight'
import { usePageShown } from '@/hooks/usePageShown'
import { usePageTimer } from '@/hooks/usePageTimer'
import { placeOfSection } from './reportSections'

interface Box { top: number, height: number }

/** In px, from the page's top. */
interface Layout {
  /** Where the page stands when the strip has just stuck. */
  strip: number
  /** Where it stands with each section right under the strip. */
  sections: number[]
  end: number
}

const SCROLL_MS = 300
/** A jump has landed by then. */
const SETTLE_MS = 380
/** Cards above a section may grow for as many rounds after a jump to it. */
const MOST_CORRECTIONS = 5
const NEAR = 4

/**
 * Keeps the two rows of tabs and the sections under them in step. The template has a `.report-body` that holds all of the page,
 * a `.report-strip-place` of no height right before the sticky `.report-strip`, and a `.report-section` for each section.
 */
export function useSectionAnchors() {
  const component = getCurrentInstance()!.proxy
  const { navBarHeight } = measureNavBar()
  const isShown = usePageShown()
  const timer = usePageTimer()
  const mainIndex = ref(0)
  const subIndex = ref(0)
  const isStuck = ref(false)
  let scrollTop = 0
  let layout: Layout | undefined
  let latestJump = 0
  /** The chips don't follow a scroll that a tap has set off. */
  let isJumping = false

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
            strip: place.top - body.top - navBarHeight,
            sections: sections.map(({ top }) => top - body.top - navBarHeight - strip.height),
            end: body.height - uni.getWindowInfo().windowHeight,
          }
        }
        resolve(layout)
      })
    })
  }

  function chipAt(position: number, { sections, end }: Layout) {
    // However short the last section is, it has its turn at the end.
    if (position >= end - NEAR)
      return sections.length - 1
    return Math.max(0, sections.filter(top => top <= position + NEAR).length - 1)
  }

  function follow(position: number) {
    // On the web a covered page hears the next one's jump to the top.
    if (!isShown.value)
      return
    scrollTop = position
    if (!layout)
      return
    isStuck.value = position >= layout.strip
    if (!isJumping)
      subIndex.value = chipAt(position, layout)
  }

  function scrollTo(position: number) {
    if (Math.abs(position - scrollTop) > 1)
      uni.pageScrollTo({ scrollTop: position, duration: SCROLL_MS })
  }

  /** Puts the section right under the strip, and again while the cards above it still change their height. */
  async function jumpToSection(index: number) {
    const jump = ++latestJump
    isJumping = true
    timer.cancelAll()
    let target: number | undefined

    async function correct(corrections: number, landing?: number) {
      const measured = await measure()
      if (jump !== latestJump)
        return
      // Somebody who has scrolled on must not be pulled back.
      const hasMovedOn = landing !== undefined && Math.abs(scrollTop - landing) > NEAR
      if (!measured || hasMovedOn || corrections > MOST_CORRECTIONS) {
        isJumping = false
        return
      }
      const wanted = Math.max(0, Math.min(measured.sections[index] ?? 0, measured.end))
      const isNew = target === undefined || Math.abs(wanted - target) > NEAR
      target = wanted
      isJumping = isNew
      if (isNew)
        scrollTo(wanted)
      timer.after(SETTLE_MS, () => correct(corrections + 1, isNew ? undefined : scrollTop))
    }

    await nextTick()
    await correct(0)
  }

  /** A new tab begins with its first section, unless the strip was still on its way to the top. */
  async function changeTab(index: number) {
    mainIndex.value = index
    subIndex.value = 0
    if (isStuck.value)
      return jumpToSection(0)
    await nextTick()
    await measure()
  }

  function selectChip(index: number) {
    subIndex.value = index
    return jumpToSection(index)
  }

  function openSection(tabKey: string, sectionKey: string | undefined) {
    const place = placeOfSection(tabKey, sectionKey)
    if (!place)
      return
    mainIndex.value = place.main
    return selectChip(place.sub)
  }

  /** Call it when the page has grown or shrunk. */
  const contentChanged = () => nextTick(measure)
  onMounted(contentChanged)

  return { navBarHeight, mainIndex, subIndex, isStuck, follow, changeTab, selectChip, openSection, contentChanged }
}
