import type { MetricTile } from '@/components/MetricTiles/metricTile'
import type { PbfInfo, PbfLabel } from '@/domain/scale/bodyFatReport'
import type { PageQuery } from '@/utils/route'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { bodyFatReportOf, correctedRowOf } from '@/domain/scale/bodyFatReport'
import { RecordType } from '@/domain/vitals/metricCodes'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { openPage, readJsonQuery } from '@/utils/route'

async function handedOver(bean: string | undefined) {
  const data = readJsonQuery<PbfInfo>(bean) ?? null
  if (bean && !data)
    console.error('解析bean数据失败:', bean.length)
  return { data }
}

function tileOf({ label, labelValue, labelUnit, labelLevelName, color }: PbfLabel): MetricTile {
  return { title: label, values: [{ num: labelValue, unit: labelUnit }], status: labelLevelName, statusColor: color }
}

/** Before the first weighing the report is opened with this `pbfId`. */
const NO_REPORT = '0'

/** The report with the id `pbfId`, or else the record in `bean`. With `modify` "1" the record can be corrected. */
export function useBodyFatReport({ pbfId, bean, modify }: PageQuery) {
  const hasReport = pbfId !== NO_REPORT
  const { data: record, status, load } = useLoaded<PbfInfo>(() => pbfId && hasReport ? ApiModel.programNet.getPdfInfo({ id: pbfId }) : handedOver(bean))
  load()
  // After a correction. What was handed over can't be loaded again, and would be corrected back to the former figures.
  const goOn = useWayOut()
  useAppEvent('modifyDataRefresh-detail', () => pbfId ? load() : goOn(leavePage))

  const report = computed(() => record.value && bodyFatReportOf(record.value))
  const corrected = computed(() => Number.parseInt(modify ?? '') === 1 && record.value ? correctedRowOf(record.value) : undefined)

  return {
    record,
    report,
    tiles: computed(() => report.value?.labels.map(tileOf) ?? []),
    status,
    load,
    emptyText: hasReport ? '这条记录无法读取，请返回后重试' : '暂无数据',
    canModify: computed(() => !!corrected.value),
    correct: () => openPage('/health/pages/addBloodManagerNew/addBloodManagerNew', { option: RecordType.Weight, bean: corrected.value, userId: record.value?.userId, formType: 0 }),
    openIndex: (label: PbfLabel) => openPage('/health/pages/weightDetailReport/weightDetailReport', { bean: label, userId: record.value?.userId }),
  }
}
