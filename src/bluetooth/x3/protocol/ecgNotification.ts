import type { BleDataEvent } from '@/bluetooth/ble/types'
import { ID_OFFSET, toX3Bytes, VALUE_OFFSET, wordAt } from './frame'

type X3EcgNotification
  = | { kind: 'start' | 'end' | 'failure' }
    | { kind: 'progress', bpm: number, progress: number }
    | { kind: 'wave', samples: number[] }

/** The id of the status frame, which may come on the commands' channel too. */
const STATUS_FRAME = 56
const BODY_OFFSET = ID_OFFSET + 1
const MAX_WORDS = 25
/** The words with which a wave notification begins are not samples. */
const LEADING_WORDS = 5

const STATUSES: Record<number, X3EcgNotification | undefined> = { 1: { kind: 'start' }, 2: { kind: 'end' }, 4: { kind: 'failure' } }

const isEcgCharacteristic = (id: string) => /0000FF0A|FF0A$/i.test(id.replace(/-/g, ''))

function waveOf(bytes: Uint8Array): X3EcgNotification | undefined {
  const count = Math.min(MAX_WORDS, Math.floor((bytes.length - BODY_OFFSET) / 2))
  const words = Int16Array.from({ length: count }, (_, index) => wordAt(bytes, BODY_OFFSET + 2 * index))
  const samples = Array.from(words, word => word / 2).slice(count > LEADING_WORDS ? LEADING_WORDS : 0)
  return count ? { kind: 'wave', samples } : undefined
}

/** Nothing for a notification that is not about the ECG. */
export function readX3EcgNotification({ characteristicId, value }: Pick<BleDataEvent, 'characteristicId' | 'value'>): X3EcgNotification | undefined {
  const bytes = toX3Bytes(value)
  if (bytes[ID_OFFSET] === STATUS_FRAME)
    return STATUSES[bytes[VALUE_OFFSET]]
  if (!isEcgCharacteristic(characteristicId))
    return
  switch (bytes[ID_OFFSET]) {
    case 0: return { kind: 'end' }
    case 1: return { kind: 'start' }
    case 2: return { kind: 'progress', bpm: bytes[bytes.length - 8], progress: bytes[bytes.length - 1] }
    case 3: return waveOf(bytes)
    case 4: return STATUSES[bytes[BODY_OFFSET]]
  }
}
