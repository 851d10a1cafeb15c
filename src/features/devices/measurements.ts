import type { Paged } from '@/api/types'
import type { MeasureQuery, MeasureRecord } from '@/domain/devices/measurements'
import { ApiModel } from '@/api/model'
import { isGlucoseMeter } from '@/domain/devices/measurements'
import { MeterKind } from '@/domain/devices/meters'
import { openPage } from '@/utils/route'

/** Whose measurements, and of which kind of meter. */
export interface Measured {
  deviceType: MeterKind
  userId?: number
}

/** The back end needs a moment before its lists show a deletion or a binding. */
export const RELOAD_DELAY_MS = 800

/** Newest first. Only a scale's are asked for by month. */
export function fetchMeasurements(deviceType: MeterKind, { year = null, month = null, ...query }: MeasureQuery): Promise<{ data: Paged<MeasureRecord> | null }> {
  return deviceType === MeterKind.Scale
    ? ApiModel.main.getPbfRecordList({ ...query, year, month })
    : ApiModel.main.getDeviceMeasureData({ ...query, deviceType })
}

export function deleteMeasurements(deviceType: MeterKind, records: MeasureRecord[]) {
  const ids = records.map(({ id }) => id).join(',')
  return deviceType === MeterKind.Scale ? ApiModel.main.deletePbf({ ids }) : ApiModel.main.deleteDeviceData({ ids })
}

export function openMeasureHistory({ deviceType, userId }: Measured) {
  if (isGlucoseMeter(deviceType))
    openPage('/health/pages/glucometerHistory/glucometerHistory', { type: deviceType, userId })
  else if (deviceType === MeterKind.Scale)
    openPage('/health/pages/bodyFatHistory/bodyFatHistory', { userId })
  else
    openPage('/health/pages/bloodMonitorHistory/bloodMonitorHistory', { userId })
}

export function openScaleReport(pbfId: number) {
  openPage('/health/pages/bodyFatReport/bodyFatReport', { pbfId })
}
