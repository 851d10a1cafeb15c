import type { HealthDataRecord } from '@/domain/records/records'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { RecordType } from '@/domain/vitals/metricCodes'
import { emitAppEvent } from '@/events'
import { usePhotoDraft } from '@/features/files/usePhotoDraft'
import { RESULT_PAGE } from '@/health/components/clockIn/clockInLinks'
import { usePresentTime } from '@/hooks/usePresentTime'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { formatDateByIndex, formatNow } from '@/utils/DateUtils'
import { leavePage } from '@/utils/leavePage'
import { readJsonQuery, readQuery, replacePage } from '@/utils/route'
import { firstCharacters } from '@/utils/shorten'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

export const MAX_REMARK_LENGTH = 20
const LEAVE_AFTER_MS = 2000

export function useNutrientForm() {
  const { time } = usePresentTime(() => formatNow('YYYY-MM-DD HH:mm:00'))
  const typedRemark = ref('')
  const remark = computed({ get: () => typedRemark.value, set: text => typedRemark.value = firstCharacters(text, MAX_REMARK_LENGTH) })
  const draft = usePhotoDraft(1, { anySize: true })
  /** The form must not add a record in place of changing one that it can't read. */
  const isUnreadable = ref(false)
  const goOn = useWayOut()
  let opened: { userId?: number, dataType: number, editedId?: number, isFromTask: boolean }

  onLoad((rawQuery) => {
    const { userId, dataType, bean, isIntegral } = readQuery(rawQuery)
    const edited = readJsonQuery<HealthDataRecord>(bean)
    opened = { userId: Number.parseInt(userId ?? '') || storage.get('userId'), dataType: Number(dataType) || RecordType.Nutrients, editedId: edited?.id, isFromTask: isIntegral === 'true' }
    isUnreadable.value = !!bean && !edited?.id
    if (edited)
      time.value = edited.time ?? ''
    typedRemark.value = edited?.dataValue ?? ''
    draft.setStored(edited?.checkList?.map(photo => photo.imageUrl) ?? [])
  })

  async function send(entry: { time: string, dataValue: string }, addresses: string[]) {
    const { userId, dataType, editedId, isFromTask } = opened
    const body = { userId, dataType, ...entry, checkList: addresses.map(imageUrl => ({ imageUrl })) }
    await (editedId ? ApiModel.main.modifyHealthData({ id: editedId, ...body }) : ApiModel.main.addHealthData(body))
    if (isFromTask && !editedId) {
      toast('打卡成功', { icon: 'success' })
      return goOn(leavePage, LEAVE_AFTER_MS)
    }
    emitAppEvent('addDataRefresh-home', undefined)
    emitAppEvent('addDataRefresh-diet')
    goOn(() => {
      if (editedId)
        toast('修改成功', { icon: 'success' })
      replacePage(RESULT_PAGE, { time: entry.time, type: dataType, mealExplain: entry.dataValue, foodImageList: addresses, userId })
    }, editedId ? LEAVE_AFTER_MS : 0, editedId ? '修改成功' : '打卡成功')
  }

  /** After a success the form stays locked: it is about to go. */
  const { trigger: save, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    const entry = { time: time.value, dataValue: remark.value }
    if (!entry.time || !entry.dataValue.trim())
      return toast(entry.time ? '请输入打卡说明' : '请选择时间')
    lock()
    const addresses = await draft.upload()
    if (!addresses)
      return unlock()
    await send(entry, addresses).catch((failure) => {
      console.warn('营养素打卡失败', failure)
      unlock()
    })
  })

  return {
    isUnreadable,
    photos: draft.paths,
    tapTile: () => draft.paths.value.length ? toast('最多只能上传1张图片') : draft.pick(),
    removePhoto: draft.remove,
    time,
    pickTime: (picked: string) => void (time.value = formatDateByIndex(picked, 2)),
    remark,
    save,
    isSaving,
  }
}
