/*
 * Edits the list of medicine reminders in the page and writes it back as a whole. The list is read
 * on load, add() and addTime() change it in place, and only save() sends it, once each reminder
 * has a name and a time.
 */
import type { Lite4GMedicineReminder } from '@/domain/watch/lite4G'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { isOn4G, stateOf4G } from '@/domain/watch/lite4G'
import { toast } from '@/utils/toast'
import { showPageEnd } from '../feedback'
import { BACK_END_TEXTS, useSetting } from '../useSetting'

const MOST_REMINDERS = 5
const MOST_TIMES = 3

/**
 * Makes a partial record whole, with a times array of its own. Given just state 0, it returns a
 * reminder that is on, with an empty name and no times.
 */
function reminderOf({ state, medicationName, medicationRemindTime }: Partial<Lite4GMedicineReminder>): Lite4GMedicineReminder {
  return {
    state: stateOf4G(isOn4G(state)),
    medicationName: medicationName ?? '',
    medicationRemindTime: Array.isArray(medicationRemindTime) ? [...medicationRemindTime] : [],
  }
}

const isComplete = ({ medicationName, medicationRemindTime }: Lite4GMedicineReminder) => !!medicationName && medicationRemindTime.length > 0

export function useMedicineReminders() {
  const { setting: reminders, status, isBusy, load, save } = useSetting<Lite4GMedicineReminder[]>({
    name: '4G用药提醒',
    // An answer without a medicine list counts as an empty list.
    read: async () => ((await ApiModel.device.WearManagerList()).data?.medicine ?? []).map(reminderOf),
    // The back end takes no empty list.
    objection: list => (!list.length || !list.every(isComplete)) && '提醒时间及用药名称必填',
    write: medicationList => ApiModel.device.UseMedicineSetting({ medicationList }),
    texts: BACK_END_TEXTS,
    leavesAfter: 1000,
  })
  onLoad(load)

  function add() {
    // Needs a list that has loaded. With four reminders a fifth goes in; with five there is only
    // the toast.
    if (reminders.value!.length >= MOST_REMINDERS)
      return toast(`最多添加${MOST_REMINDERS}条用药提醒`)
    reminders.value!.push(reminderOf({ state: 0 }))
    showPageEnd()
  }

  const isPicking = ref(false)
  /** Where the wheels open. */
  const lastTime = ref('08:00')
  // The very object from the list, not a copy, so that addTime() changes the list. pickTime() has
  // to set it first.
  let timed: Lite4GMedicineReminder | undefined

  function pickTime(reminder: Lite4GMedicineReminder) {
    if (reminder.medicationRemindTime.length >= MOST_TIMES)
      return toast('最多选择三个时间段')
    timed = reminder
    isPicking.value = true
  }

  function addTime(time: string) {
    lastTime.value = time
    // A time that is already there isn't added twice. The limit of three is checked in pickTime(),
    // when the wheels open.
    if (!timed!.medicationRemindTime.includes(time))
      timed!.medicationRemindTime.push(time)
  }

  return { reminders, status, isBusy, load, save, add, isPicking, lastTime, pickTime, addTime }
}
