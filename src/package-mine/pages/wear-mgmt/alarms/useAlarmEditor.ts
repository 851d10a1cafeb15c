/*
 * Adds an alarm or changes one, for whichever `AlarmWatch` it is given. `held` is the watch's
 * list, `form` is what the user picks, and `edited` tells the two uses apart, being undefined for
 * a new alarm. The list comes from the page before or is read in `confirm`. It must be there
 * before `save`, since both the objection and the write work from it.
 */
import type { AlarmWatch } from './alarmWatch'
import type { Alarm } from '@/domain/watch/alarms'
import { onLoad } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { AlarmClockType, freeAlarmId, withAlarm } from '@/domain/watch/alarms'
import { WORKDAYS } from '@/domain/watch/timesOfDay'
import { useOpener } from '@/hooks/useOpener'
import { formatNow } from '@/utils/DateUtils'
import { whileCovered } from '../feedback'
import { useSetting } from '../useSetting'
import { useWeekChoice } from '../useWeekChoice'

export function useAlarmEditor(watch: AlarmWatch) {
  const { hear } = useOpener()
  /** What the watch holds now, so that the new alarm takes no other's place. */
  const { setting: held, load } = useSetting({ name: '闹钟', read: async () => ({ alarms: await watch.read() }) })
  const edited = shallowRef<Alarm>()

  const { setting: form, isBusy, save } = useSetting({
    name: '闹钟',
    initial: { time: formatNow('HH:mm'), days: WORKDAYS, type: AlarmClockType.General as number },
    objection({ time }) {
      const { alarms } = held.value!
      // An alarm may keep its own time, so the edited one is left out. The limit below concerns
      // new alarms alone: with five of five stored, one can still be changed.
      if (alarms.some(alarm => alarm.time === time && alarm.id !== edited.value?.id))
        return '该时间已有闹钟，请选择其他时间'
      return !edited.value && freeAlarmId(watch.ids, alarms) === undefined && `最多只能添加${watch.ids.length}个闹钟`
    },
    write(values) {
      const { alarms } = held.value!
      // Later parts win. A new alarm gets the free id and is on, a changed one keeps its own id
      // and switch, and the form's time, days and type go over both. The name is cleared so that a
      // watch which keeps the kind as a name gets that of the chosen kind.
      const alarm = { id: freeAlarmId(watch.ids, alarms)!, isOn: true, ...edited.value, ...values, name: undefined }
      return watch.write(alarm, withAlarm(alarms, alarm))
    },
    leavesAfter: 0,
  })

  onLoad(() => {
    uni.setNavigationBarTitle({ title: '添加闹钟' })
    hear('alarmDataLoaded', ({ alarmData, index }: { alarmData: Alarm[], index: number }) => {
      held.value = { alarms: alarmData }
      // An index of -1 finds nothing, and the form keeps its first values for a new alarm.
      edited.value = alarmData[index]
      if (!edited.value)
        return
      const { time, days, type } = edited.value
      form.value = { time, days, type }
      uni.setNavigationBarTitle({ title: '编辑闹钟' })
    })
  })

  /** A page that was opened by its address has no list yet. */
  async function confirm() {
    if (!held.value)
      await whileCovered('正在加载', load)
    // Still empty if the read failed. A save would then have no list to check or to write, so the
    // form just stays as it is.
    if (held.value)
      await save()
  }

  const pickDays = useWeekChoice(days => form.value.days = days)

  return {
    form,
    isBusy,
    setTime: (time: string) => form.value.time = time,
    setType: (type: number) => form.value.type = type,
    chooseDays: () => pickDays(form.value.days, '重复星期'),
    confirm,
  }
}
