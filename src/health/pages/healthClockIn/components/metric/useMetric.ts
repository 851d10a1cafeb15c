import type { HealthManageItem } from '@/domain/clockIn/clockIn'
import type { RecordKind } from '@/domain/records/records'
import type { ClockInViewProps } from '@/health/pages/healthClockIn/useClockInDay'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { isToday } from '@/domain/clockIn/entries'
import { MeterKind } from '@/domain/devices/meters'
import { RecordOrder } from '@/domain/records/records'
import { RecordType } from '@/domain/vitals/metricCodes'
import { measureWithMeter } from '@/features/devices/measureWithMeter'
import { displayRecordOf } from '@/health/components/clockIn/displayRecord'
import { useClockInDay } from '@/health/pages/healthClockIn/useClockInDay'
import { usePeriodAnswer } from '@/hooks/usePeriodAnswer'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { goToBodyFatMeasure } from '@/utils/tools/navigation'
import { useDayPhotos } from './useDayPhotos'

const METERS: Partial<Record<RecordKind, MeterKind>> = { [RecordType.Glucose]: MeterKind.Glucometer, [RecordType.BloodPressure]: MeterKind.BloodPressureMeter }

export function useMetric(view: ClockInViewProps & { functionList: HealthManageItem[] }) {
  const { userId } = view
  const kind = computed(() => view.dataType as RecordKind)
  const isWeight = computed(() => kind.value === RecordType.Weight)
  const dialog = ref<Modal>()

  const photos = useDayPhotos(userId)
  const list = usePeriodAnswer(async (dates: string) => {
    const dataType = kind.value
    const { data } = await ApiModel.main.getHealthDataList({ userId, dataType, dates, orderSort: RecordOrder.ByMeasuring, pageNum: 1, pageSize: 20 })
    return { dataType, records: (data?.records ?? []).map(displayRecordOf) }
  })
  const reload = () => Promise.all([list.reload(), isWeight.value && photos.reload()])
  const { day, calendar, refresh } = useClockInDay(view, {
    load: day => Promise.all([list.choose(day), isWeight.value && photos.choose(day)]),
    reload,
    reloadOn: ['addDataRefresh-clockin', 'modifyDataRefresh-clockin'],
  })

  function openDetails() {
    if (kind.value === RecordType.Glucose)
      return openPage('/program/pages/bloodSugarPlanManage/bloodSugarPlanManagePage', { dataType: kind.value, userId })
    const bean = view.functionList.filter(({ type }) => type <= RecordType.Respiration && Number(type) !== RecordType.Diet)
    openPage('/health/pages/healthManageMain/healthManageMain', { bean, index: kind.value, userId })
  }

  const { trigger: measure } = useSubmitGuard(async ({ lock, unlock }) => {
    const meter = METERS[kind.value]
    if (!meter)
      return goToBodyFatMeasure()
    lock()
    await measureWithMeter(meter, options => dialog.value?.showModal(options))
    unlock()
  })

  return {
    calendar,
    kind,
    isWeight,
    showsToday: computed(() => isToday(day.value)),
    /** Never the former kind's, not even for a blink: its value would stand beside the new unit. */
    records: computed(() => list.answer.value?.dataType === kind.value ? list.answer.value.records : undefined),
    status: list.status,
    refresh,
    photos,
    canMeasure: computed(() => userId === storage.get('userId') && (isWeight.value || kind.value in METERS)),
    dialog,
    openDetails,
    addValue: () => openPage('/health/pages/addBloodManagerNew/addBloodManagerNew', { option: kind.value, userId }),
    measure,
  }
}
