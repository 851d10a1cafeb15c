/*
 * Loads the T1 watch's sedentary reminder into a form that the page edits in place, and sends it
 * back on save.
 */
import type { T1WatchManager } from '@/bluetooth/t1/T1WatchManager'
import { onLoad } from '@dcloudio/uni-app'
import { watchInvoker } from '@/bluetooth/runtime'
import { windowObjection } from '@/domain/watch/timesOfDay'
import { useSetting } from '../useSetting'
import { useWeekChoice } from '../useWeekChoice'
import { sedentaryFormOf, sedentaryReminderOf } from './sedentaryForm'

const ask = watchInvoker<T1WatchManager>()

export function useSedentaryReminder() {
  const { setting: reminder, status, isBusy, load, save } = useSetting({
    name: 'T1久坐提醒',
    read: async () => sedentaryFormOf(await ask({ method: 'getSedentaryReminder' })),
    write: form => ask({ method: 'setSedentaryReminder', params: sedentaryReminderOf(form) }),
    // Checked on the form's clock texts, before they are split into hours and minutes.
    objection: ({ start, end }) => windowObjection(start, end),
    texts: { notSaved: '设置失败，请检查设备连接' },
    leavesAfter: 0,
  })
  onLoad(load)

  // Chosen days only change the form and reach the watch with the next save. Before the form has
  // loaded they are dropped.
  const chooseDays = useWeekChoice((days) => {
    if (reminder.value)
      reminder.value.days = days
  })

  return { reminder, status, isBusy, load, save, chooseDays }
}
