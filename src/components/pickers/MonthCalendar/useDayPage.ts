import type { CalendarRange } from './months'
import { onLoad } from '@dcloudio/uni-app'
import { ref, shallowRef } from 'vue'
import { useOpener } from '@/hooks/useOpener'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { leavePage } from '@/utils/leavePage'
import { useMonths } from './useMonths'

interface Init<Settings> {
  reservationSettings: Settings
  /** "YYYY-MM-DD", or nothing. */
  selectedDate?: string | null
}

/** For a page that is one calendar. Its opener sends "init", of which `rangeOf` makes the days to choose from, and hears the chosen one as "selected". */
export function useDayPage<Settings>(rangeOf: (settings: Settings) => CalendarRange | undefined) {
  const { hear, tell } = useOpener()
  const settings = shallowRef<Settings>()
  const chosen = ref<string[]>([])

  onLoad(() => hear('init', ({ reservationSettings, selectedDate }: Init<Settings>) => {
    settings.value = reservationSettings
    chosen.value = selectedDate ? [selectedDate] : []
  }))

  // It stays locked: a second tap would close the opener too.
  const { trigger: choose } = useSubmitGuard(({ lock }, day: string) => {
    lock()
    chosen.value = [day]
    tell('selected', day)
    leavePage()
  })

  return { months: useMonths(() => settings.value && rangeOf(settings.value)), chosen, choose }
}
