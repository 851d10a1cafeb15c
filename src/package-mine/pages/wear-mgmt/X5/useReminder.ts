/*
 * Lets a page edit one of the X5's interval reminders, whichever `ReminderKind` it is given. An
 * answer is kept twice, as it was read and as a copy for the page to edit, so that a failed write
 * can put the first back into the form.
 */
import type { ReminderKind } from './reminders'
import type { VeepooReminder } from '@/bluetooth/veepoo/records'
import { onShow } from '@dcloudio/uni-app'
import { computed, shallowRef } from 'vue'
import { choicesWith } from '../steps'
import { useSetting } from '../useSetting'

const MINUTES = [30, 60, 90, 120]

export function useReminder({ subject, read, write }: ReminderKind) {
  /** On the watch. */
  const held = shallowRef<VeepooReminder>()

  const { setting: reminder, status, isBusy, load, save } = useSetting<VeepooReminder>({
    name: `X5${subject.label}`,
    async read() {
      const answer = await read()
      // Another kind of watch answers the same question in its own terms.
      if (answer.intervalTime === undefined)
        throw new Error('手表的答复不含提醒间隔')
      held.value = answer
      return { ...answer }
    },
    write: value => write(value).catch((failure) => {
      // A copy again, or the next edit would change `held` too. The failure goes on to
      // `useSetting`.
      reminder.value = { ...held.value! }
      throw failure
    }),
    texts: { saved: '保存成功' },
    leavesAfter: 1500,
  })
  onShow(load)

  // An interval of 45 gives 30, 45, 60, 90 and 120.
  return { reminder, status, isBusy, load, save, intervals: computed(() => choicesWith(held.value?.intervalTime ?? MINUTES[0], MINUTES)) }
}
