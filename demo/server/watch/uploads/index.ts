import type { Measurement } from '../../data/readings/measurement'
import type { BluetoothDataUpload } from '@/domain/watch/uploads'
import { huaweiUploads } from './huawei'
import { t1Uploads } from './t1'
import { veepooUploads } from './veepoo'
import { x3Uploads } from './x3'

/** How the back end reads the uploads of one family of watches. */
export interface UploadFormat {
  models: readonly string[]
  /** The offset of a data type is the time of its newest reading. */
  offsetUnit: 'seconds' | 'milliseconds'
  /** `phoneTime` makes milliseconds of a date text in the phone's time zone, such as "2026-05-12 15:04:00". */
  decode: (upload: BluetoothDataUpload, phoneTime: (text: string) => number) => Measurement[]
}

export const uploadFormats: UploadFormat[] = [
  veepooUploads,
  t1Uploads,
  x3Uploads,
  huaweiUploads,
]
