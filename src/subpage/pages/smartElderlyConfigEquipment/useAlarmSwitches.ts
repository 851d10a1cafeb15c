import type { ElderlyAlarmSwitch } from '@/domain/care/sensors'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { alarmSwitchesOf } from '@/domain/care/sensors'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

const flip = (alarm: ElderlyAlarmSwitch) => alarm.value = alarm.value ? 0 : 1

export function useAlarmSwitches() {
  let id = ''
  const alarms = ref<ElderlyAlarmSwitch[]>([])

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    id = query.id ?? ''
    alarms.value = alarmSwitchesOf(readJsonQuery(query.warningsettinglist))
  })

  // Every request carries all switches, so a second one would store a change that the first one's failure takes back here.
  const { trigger: toggle, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }, alarm: ElderlyAlarmSwitch) => {
    lock()
    flip(alarm)
    try {
      await ApiModel.main.warningSetting({ id, warningSetting: JSON.stringify(Object.fromEntries(alarms.value.map(({ key, value }) => [key, value]))) })
      emitAppEvent('careSensorSaved', { id, warningSettingList: alarms.value.map(row => ({ ...row })) })
      toast('设置成功', { icon: 'success' })
    }
    catch (failure) {
      flip(alarm)
      explainFailure(failure, '设置失败')
    }
    unlock()
  })

  return { alarms, isSaving, toggle }
}
