import type { AlarmKind } from './alarmKinds'
import type { WarningRecord } from '@/domain/safety/guarding'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { ref, watch } from 'vue'
import { withoutIndicator } from '@/api/background'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { isPlace } from '@/domain/safety/geography'
import { keepCurrent } from '@/hooks/keepCurrent'
import { keepFresh } from '@/hooks/keepFresh'
import { usePagedList } from '@/hooks/usePagedList'
import { today } from '@/utils/DateUtils'
import { openPage, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

export function useAlarmRecords(kind: AlarmKind) {
  /** "YYYY-MM-DD"; empty for all days. */
  const day = ref(kind.opensOnToday ? today.value : '')
  let targetUserId: number | undefined
  /** Until he chooses another day. */
  let followsToday = kind.opensOnToday

  const list = usePagedList<WarningRecord>(async page => targetUserId
    ? ApiModel.main.getWarningRecords({ targetUserId, alarmType: kind.type, date: day.value || kind.everyDay, ...page }).catch(toastFailure('获取记录失败，请重试'))
    : { data: null })

  onLoad((query) => {
    targetUserId = Number(readQuery(query).targetUserId) || (kind.isOwnByDefault ? storage.get('user-id') : undefined)
    if (!targetUserId)
      toast('参数错误')
    return list.reload()
  })

  function chooseDay(chosen: string) {
    followsToday = kind.opensOnToday && chosen === today.value
    day.value = chosen
    list.restart()
  }
  if (kind.opensOnToday)
    // At midnight a day with alarms stays until he leaves it: he may be reading them.
    keepCurrent(day, () => today.value, next => list.items.value.length || chooseDay(next))
  /** The day on which the rows have come. */
  let loadedOn = today.value
  watch(list.items, () => loadedOn = today.value)
  onShow(() => {
    if (followsToday && day.value !== today.value)
      chooseDay(today.value)
    else if (loadedOn !== today.value)
      // Even if he had read on past the first page: an alarm of the night matters more than his place of yesterday.
      withoutIndicator(list.reload)
  })
  keepFresh(list.lookAgain)

  function showPlace(record: WarningRecord) {
    if (isPlace({ latitude: record.alarmLat, longitude: record.alarmLng }))
      openPage(...kind.placeOf(record))
    else
      toast('暂无位置信息')
  }

  return { ...list, day, chooseDay, showPlace }
}
