import type { FieldName } from '@/domain/records/entryFields'
import type { PageQuery } from '@/utils/route'
import { entryFieldsOf } from '@/domain/records/entryFields'
import { isRecordKind } from '@/domain/records/records'

export interface ResultRow {
  label: string
  unit?: string
  value?: string
}

const LABELS: Partial<Record<FieldName, string>> = { weight: '体重数值', height: '身高数值', waist: '腰围数值', hipSize: '臀围数值' }

/** The figures of an entered reading: one row for each field of its form, worded a little differently. */
export function figureRowsOf(kind: number, query: PageQuery): ResultRow[] {
  const fields = isRecordKind(kind) ? entryFieldsOf(kind) : []
  return fields.map(({ name, label, unit }) => ({ label: LABELS[name] ?? label, unit: unit.replace('°C', '℃'), value: query[name] }))
}
