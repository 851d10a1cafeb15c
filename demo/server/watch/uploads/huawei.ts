import type { UploadFormat } from '.'
import type { Measurement } from '../../data/readings/measurement'
import { WATCH_MODELS } from '@/domain/watch/watchModels'

/** Routine data is a bare list; sleep and the other histories come inside the kit's message. */
function recordsOf(json: string): Measurement[] {
  const data = JSON.parse(json)
  return data.statusInDayArr ?? data.data_list ?? data
}

export const huaweiUploads: UploadFormat = {
  models: WATCH_MODELS.huawei,
  offsetUnit: 'seconds',
  decode: ({ payloadList }) => payloadList.flatMap(({ hex }) => recordsOf(hex)),
}
