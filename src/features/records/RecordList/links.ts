import type { RecordListRow, RowKind } from './rows'
import type { RecordType } from '@/domain/vitals/metricCodes'
import { RecordSource } from '@/domain/records/records'
import { openPage } from '@/utils/route'
import { beanOf, rowKindOf } from './rows'

export interface PlanPeriod {
  startTime: string
  endTime: string
}

/** Which records a list shows. */
export interface ListedRecords {
  pageType: RecordType
  userId?: number | string
  /** Makes it a list of a service plan, which has pages, titles and grades of its own. */
  plan?: PlanPeriod
}

const ENTRY_FORM = '/health/pages/addBloodManagerNew/addBloodManagerNew'

const listPages: Record<RowKind, string> = {
  graded: 'dbpAndSugarDetailManagerList',
  general: 'dataDetailManagerList',
  weight: 'weigthDetailManagerList',
  bloodFat: 'bloodFatDetailManagerList',
}

export function recordListRoute(type: RecordType, pagePackage: 'health' | 'program' = 'health') {
  const page = listPages[rowKindOf(type)]
  return `/${pagePackage}/pages/${page}/${page}`
}

export function openFullList({ pageType, userId, plan }: ListedRecords) {
  openPage(recordListRoute(pageType, plan ? 'program' : 'health'), { type: pageType, ...plan, userId })
}

export function openEntryForm({ pageType, userId, plan }: ListedRecords) {
  openPage(ENTRY_FORM, { option: pageType, ...plan, userId, formType: plan ? 2 : 0 })
}

export function openBodyFatReport(row: RecordListRow, modify?: 1) {
  openPage('/health/pages/bodyFatReport/bodyFatReport', { ...row.upType === RecordSource.Device ? { pbfId: row.pbfId } : { bean: row }, userId: row.userId, modify })
}

/** A weight is corrected from its report. */
export function openCorrection({ pageType, userId }: ListedRecords, row: RecordListRow) {
  if (rowKindOf(pageType) === 'weight')
    openBodyFatReport(row, 1)
  else
    openPage(ENTRY_FORM, { option: pageType, bean: beanOf(row), userId, formType: 0 })
}
