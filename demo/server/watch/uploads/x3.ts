/*
 * Splits each uploaded frame into records of equal length, as the layout for its id says, and
 * refuses a frame whose id is unknown or whose checksum fails.
 */
import type { UploadFormat } from '.'
import { hexToBytes } from '@/bluetooth/hex'
import { ID_OFFSET, VALUE_OFFSET, verifyX3Crc } from '@/bluetooth/x3/protocol/frame'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { recordLayouts } from '../../../devices/x3/layout'
import { refuse } from '../../endpoint'

function measurementsIn(frame: Uint8Array) {
  const layout = recordLayouts.find(({ id }) => id === frame[ID_OFFSET])
  if (!layout || !verifyX3Crc(frame))
    refuse('数据包无法解析')
  // Rounding down leaves out an incomplete record at the end.
  const count = Math.floor((frame.length - VALUE_OFFSET) / layout.length)
  // Each slice runs on to the end of the frame, so a layout's `decode` must stop after its own
  // record.
  return Array.from({ length: count }, (_, index) => layout.decode(frame.subarray(VALUE_OFFSET + index * layout.length))).flat()
}

export const x3Uploads: UploadFormat = {
  models: WATCH_MODELS.x3,
  offsetUnit: 'seconds',
  decode: ({ payloadList }) => payloadList.flatMap(({ hex }) => measurementsIn(hexToBytes(hex))),
}
