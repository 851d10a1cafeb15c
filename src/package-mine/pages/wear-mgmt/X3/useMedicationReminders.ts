import type { X3MedicineReminder, X3MedicineReminderDraft } from '@/bluetooth/x3/protocol/records'
import type { X3WatchManager } from '@/bluetooth/x3/X3WatchManager'
import { onLoad } from '@dcloudio/uni-app'
import { watchInvoker } from '@/bluetooth/runtime'
import { formatNow } from '@/utils/DateUtils'
import { readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'
import { showPageEnd } from '../feedback'
import { useSetting } from '../useSetting'

const ask = watchInvoker<X3WatchManager>()

const MOST = 5
const TOO_MANY = `最多只能设置 ${MOST} 个用药提醒`

/** One that is new has no more than this: the watch gives it the rest. */
type Reminder = Pick<X3MedicineReminder, 'enabled' | 'time'> & Partial<X3MedicineReminder>

const isOn = ({ enabled }: Reminder) => enabled

function draftOf(reminder: Reminder, index: number): X3MedicineReminderDraft {
  const [hour, minute] = reminder.time.split(':')
  // Numbered anew, or one that is new could get another's id.
  return { ...reminder, id: index + 1, hour, minute }
}

export function useMedicationReminders() {
  const { setting: reminders, status, isBusy, load, save } = useSetting<Reminder[]>({
    name: 'X3用药提醒',
    read: () => ask({ method: 'getMedicineReminder' }),
    objection: list => list.filter(isOn).length > MOST && TOO_MANY,
    // The watch holds only reminders that are on.
    write: list => ask({ method: 'setMedicineReminder', params: list.filter(isOn).map(draftOf) }),
    texts: { saved: '保存成功', notSaved: '保存失败' },
    leavesAfter: 1500,
  })

  onLoad((query) => {
    reminders.value = readJsonQuery<Reminder[]>(readQuery(query).data)
    // Without the list's values it would take the watch's reminders away.
    if (!reminders.value)
      load()
  })

  function add() {
    if (!reminders.value || reminders.value.length >= MOST)
      return toast(TOO_MANY)
    reminders.value.push({ enabled: true, time: formatNow('HH:mm') })
    showPageEnd()
  }

  return { reminders, status, isBusy, load, add, save }
}
