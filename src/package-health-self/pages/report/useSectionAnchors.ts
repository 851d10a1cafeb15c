import { ref } from 'vue'
import { measureNavBar } from '@/components/global/VarnNavBar/barHeight'
import { useSectionScroll } from '@/features/reports/useSectionScroll'
import { placeOfSection } from './reportSections'

/** The sections of a report under its two tabs. */
export function useSectionAnchors() {
  const { navBarHeight } = measureNavBar()
  const { current: subIndex, isStuck, follow, jumpTo, contentChanged, partToggled } = useSectionScroll(navBarHeight)
  const mainIndex = ref(0)

  /** A new tab begins with its first section, unless the strip has not come to the top yet. */
  function changeTab(index: number) {
    mainIndex.value = index
    subIndex.value = 0
    return isStuck.value ? jumpTo(0) : contentChanged()
  }

  function openSection(tabKey: string, sectionKey: string | undefined) {
    const place = placeOfSection(tabKey, sectionKey)
    if (!place)
      return
    mainIndex.value = place.main
    return jumpTo(place.sub)
  }

  return { navBarHeight, mainIndex, subIndex, follow, changeTab, selectChip: jumpTo, openSection, contentChanged, partToggled }
}
