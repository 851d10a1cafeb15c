import type { WeekDays } from '@/domain/watch/timesOfDay'
import { onShow } from '@dcloudio/uni-app'
import { weekListOf } from '@/domain/watch/timesOfDay'
import { onAppEvent } from '@/events'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { openPage } from '@/utils/route'

/** Opens the week picker. Its event reaches the whole app, so a page listens only while the picker lies on top of it. */
export function useWeekChoice(take: (days: WeekDays) => void) {
  let stopListening: (() => void) | undefined
  const endChoice = () => stopListening?.()
  onShow(endChoice)
  onOwnerEnd(endChoice)

  return (days: WeekDays, title: string) => {
    endChoice()
    stopListening = onAppEvent('updateSelectWeek', list => take(list.map(({ value }) => value)))
    openPage('/package-mine/pages/select-week/index', { weekList: weekListOf(days), title })
  }
}
