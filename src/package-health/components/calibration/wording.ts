import type { CalibrationKind } from './kinds'
import type { CalibrationRecord, WatchEstimate } from '@/domain/vitals/calibration'
import { RecordSource, sourceLabelOf } from '@/domain/records/records'
import { formatDateTime } from '@/utils/DateUtils'

export const toMinuteText = (time: unknown) => formatDateTime(time, 'YYYY-MM-DD HH:mm')

function figureText({ showsTwoDecimals }: CalibrationKind, figure: number | string | null | undefined) {
  if (figure === null || figure === undefined || figure === '')
    return '--'
  return showsTwoDecimals ? Number(figure).toFixed(2) : String(figure)
}

export function describeEstimate(kind: CalibrationKind, estimate: WatchEstimate) {
  return {
    time: estimate.monitorTime ?? estimate.time ?? '--',
    lines: kind.fields.map(({ estimate: [key, label] }) => ({ label, figure: estimate[key] === 0 ? '0' : figureText(kind, estimate[key]), unit: kind.unit })),
  }
}

export function describeRecord(kind: CalibrationKind, record: CalibrationRecord) {
  const { id, createTime, upType, upName, bpTime, time, tag } = record
  const unit = kind.tags && tag ? `${kind.unit} ${tag}` : kind.unit
  return {
    id,
    createTime,
    uploader: `${Number(upType) === RecordSource.Device ? '设备号：' : '上传人：'}${upName ?? '--'}`,
    // Calibrations know only the first four sources by name.
    source: sourceLabelOf(upType <= RecordSource.Administrator ? upType : RecordSource.Family, RecordSource.Family),
    time: toMinuteText(bpTime || time) || '--',
    lines: kind.fields.map(({ record: [key, label] }) => ({ label, figure: figureText(kind, record[key]), unit })),
  }
}
