import type { Ref } from 'vue'
import type { SugarSide } from '@/domain/records/glucoseReports'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { MeterKind } from '@/domain/devices/meters'
import { periodTypes, RecordType } from '@/domain/vitals/metricCodes'
import { isOwn } from '@/features/account/personOf'
import { measureOrBind } from '@/features/devices/measureWithMeter'
import { useGlucoseTargets } from '@/features/vitals/glucoseTargets'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { openPage, readQuery } from '@/utils/route'
import { useSugarReport } from './useSugarReport'

export function useBloodSugarManagement(dialog: Ref<Modal | undefined>) {
  const userId = ref('')
  let dataType: RecordType | string = RecordType.Glucose
  const { targets, load: loadTargets } = useGlucoseTargets()
  loadTargets()

  const { load: loadReport, ...report } = useSugarReport(() => userId.value)
  const latest = useLoaded(() => ApiModel.programNet.getNewestAStripOfData({ id: userId.value, dataType: RecordType.Glucose }))
  const normalValues = useLoaded(() => ApiModel.programNet.findBloodSugarNormalValueList({}), [])
  const notes = useLoaded(() => ApiModel.programNet.findBloodSugarIndicator({}), [])

  /** Only the user's own targets are known. */
  const targetText = computed(() => {
    if (!isOwn(userId.value))
      return '参考值'
    const target = targets.value.find(({ name }) => name === latest.data.value?.remark)
    return `控糖目标：${target?.name ?? ''}${target?.min ?? ''}-${target?.max ?? ''}mmol/L`
  })

  const reload = () => Promise.all([loadReport(), notes.load(), normalValues.load(), latest.load()])

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    userId.value = query.userId ?? ''
    dataType = query.dataType || dataType
  })
  onShow(reload)
  useAppEvent('addDataRefresh', reload)
  useAppEvent('modifyDataRefresh', reload)

  const open = (path: string, query: object) => openPage(path, { ...query, userId: userId.value })

  function openExceptions(side: SugarSide) {
    const { start: date, end: endDate } = report.period.value
    open('/program/pages/bloodSugarException/bloodSugarException', { timeType: periodTypes[report.kind.value], date, endDate, exceptionType: RecordType.Glucose, type: side })
  }

  return {
    ...report,
    isSelf: computed(() => isOwn(userId.value)),
    latest: latest.data,
    latestStatus: latest.status,
    targetText,
    normalValues: normalValues.data,
    normalValuesStatus: normalValues.status,
    notes: notes.data,
    notesStatus: notes.status,
    reload,
    openExceptions,
    openHistory: () => open('/health/pages/dbpAndSugarDetailManagerList/dbpAndSugarDetailManagerList', { type: dataType }),
    openComparison: () => open('/program/pages/bloodSugarComparePage/bloodSugarComparePage', { bloodSugarType: report.sugarType.value, selectDateMode: periodTypes[report.kind.value] }),
    openEntry: () => open('/health/pages/addBloodManagerNew/addBloodManagerNew', { option: RecordType.Glucose }),
    measure: () => measureOrBind(report.monitor.value, MeterKind.Glucometer, options => dialog.value?.showModal(options)),
  }
}
