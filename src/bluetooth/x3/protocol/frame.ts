// Every message to or from an X3 is one frame. Numbers are big-endian.
//   header:  AB, flags, length of the payload (2), CRC of the payload (2), sequence (2)
//   payload: group, 0, id, length of the value (2), value. An acknowledgement has none.
import type { BleDataEvent } from '@/bluetooth/ble/types'
import { bytesToHex, hexToBytes } from '@/bluetooth/hex'
import { bluetoothLogger } from '@/bluetooth/logger'
import { BATTERY_LEVEL } from './characteristics'

type X3Data = string | Uint8Array | ArrayBuffer

interface X3FrameOptions {
  l2Package: Uint8Array
  dataNoAck?: number
  errFlag?: number
  ackFlag?: number
  version?: number
  sequenceId?: number
}

export const HEADER_LENGTH = 8
export const ID_OFFSET = 10
export const VALUE_OFFSET = 13

const MAGIC = 0xAB
const ERROR_BIT = 0x20
const ACK_BIT = 0x10

const CRC_TABLE = Array.from({ length: 256 }, (_, crc) => {
  for (let shift = 0; shift < 8; shift++)
    crc = crc & 1 ? crc >> 1 ^ 0xA001 : crc >> 1
  return crc
})

/** The sequence id of the next frame. */
export const x3FrameSequence = { next: 0 }

export const wordBytes = (word: number) => [word >> 8 & 0xFF, word & 0xFF]
/** A missing byte counts as 0. */
export const wordAt = (bytes: Uint8Array, offset: number) => bytes[offset] << 8 | bytes[offset + 1]

const tooShort = ({ length }: Uint8Array) => `数据长度不足（实际 ${length} 字节，至少需要 ${HEADER_LENGTH} 字节）`

/** CRC-16/ARC. */
export function x3Crc16(bytes: Uint8Array) {
  return bytes.reduce((crc, byte) => crc >> 8 ^ CRC_TABLE[(crc ^ byte) & 0xFF], 0)
}

export function x3Payload(group: number, id: number, value: readonly number[] = []) {
  return Uint8Array.from([group, 0, id, ...wordBytes(value.length), ...value])
}

export function x3FrameBytes(flags: number, sequenceId: number, payload: Uint8Array) {
  return Uint8Array.from([MAGIC, flags, ...[payload.length, x3Crc16(payload), sequenceId].flatMap(wordBytes), ...payload])
}

export function buildX3Frame(options: X3FrameOptions) {
  if (!options?.l2Package)
    throw new Error('l2Package参数不能为空')
  const { l2Package, dataNoAck = 0, errFlag = 0, ackFlag = 0, version = 0, sequenceId } = options
  if (!(l2Package instanceof Uint8Array))
    throw new TypeError('l2Package必须是Uint8Array类型')
  for (const [name, flag] of Object.entries({ dataNoAck, errFlag, ackFlag })) {
    if (flag !== 0 && flag !== 1)
      throw new Error(`${name}必须是0或1`)
  }
  if (!(version >= 0 && version <= 15))
    throw new Error('version必须在0-15之间')

  const frame = x3FrameBytes(dataNoAck << 6 | errFlag << 5 | ackFlag << 4 | version, sequenceId ?? x3FrameSequence.next, l2Package)
  if (!sequenceId)
    x3FrameSequence.next = x3FrameSequence.next + 1 & 0xFFFF
  return bytesToHex(frame)
}

export function buildX3Ack({ value }: Pick<BleDataEvent, 'value'>) {
  const bytes = toX3Bytes(value)
  return buildX3Frame({ l2Package: new Uint8Array(), ackFlag: 1, version: bytes[1] & 0x0F, sequenceId: wordAt(bytes, 6) })
}

export function toX3Bytes(data: X3Data) {
  if (typeof data === 'string')
    return hexToBytes(data)
  if (data instanceof Uint8Array)
    return data
  // The buffers that WeChat's native side hands over are not instances of the page's own ArrayBuffer.
  if (Object.prototype.toString.call(data) === '[object ArrayBuffer]')
    return new Uint8Array(data)
  throw new TypeError('无效的输入类型，必须是字符串、Uint8Array 或 ArrayBuffer')
}

/** The group and the id. An acknowledgement is 0/0 and a battery answer 0/1. */
export function readX3Header(data: X3Data): { command: number | '', dataType: number | '' } {
  const bytes = toX3Bytes(data)
  if (bytes.length === 2)
    return { command: 0, dataType: 1 }
  if (bytes.length === HEADER_LENGTH)
    return { command: 0, dataType: 0 }
  if (bytes.length > HEADER_LENGTH)
    return { command: bytes[HEADER_LENGTH], dataType: bytes[ID_OFFSET] }
  bluetoothLogger.warn('未知指令，直接跳过', { dataLength: bytes.length })
  return { command: '', dataType: '' }
}

/** The group and the reserved byte after it: all by which an answer can be told to belong to a command. */
export function readX3GroupWord(data: X3Data) {
  const bytes = toX3Bytes(data)
  if (bytes.length < HEADER_LENGTH)
    throw new Error(tooShort(bytes))
  return wordAt(bytes, HEADER_LENGTH)
}

export const hasAckFlag = (bytes: Uint8Array) => !!(bytes[1] & ACK_BIT)

export function inspectX3Ack(data: X3Data): { isAck: boolean, ackType: 'none' | 'success' | 'error', sequenceId: number, error: string } {
  const bytes = toX3Bytes(data)
  const noAck = { isAck: false, ackType: 'none', sequenceId: 0, error: '' } as const
  if (bytes.length < HEADER_LENGTH)
    return { ...noAck, error: tooShort(bytes) }
  if (bytes[0] !== MAGIC)
    return { ...noAck, error: `L1 协议头 Magic 标识错误（实际 0x${bytesToHex([bytes[0]]).toLowerCase()}，要求 0xAB）` }
  return hasAckFlag(bytes) ? { isAck: true, ackType: bytes[1] & ERROR_BIT ? 'error' : 'success', sequenceId: wordAt(bytes, 6), error: '' } : noAck
}

/** Throws for a frame that is shorter than its header says. */
export function verifyX3Crc(data: X3Data) {
  const bytes = toX3Bytes(data)
  const end = HEADER_LENGTH + wordAt(bytes, 2)
  if (bytes.length < end)
    throw new RangeError(`数据包不完整（实际 ${bytes.length} 字节，需要 ${end} 字节）`)
  return x3Crc16(bytes.subarray(HEADER_LENGTH, end)) === wordAt(bytes, 4)
}

/** The battery level is a bare number, not a frame. */
export function isBatteryLevelData({ characteristicId }: Pick<BleDataEvent, 'characteristicId'>) {
  return characteristicId === BATTERY_LEVEL.characteristicId
}

/** Cut short, or with a wrong CRC. */
export function isDamagedFrame(data: X3Data) {
  try {
    return !verifyX3Crc(data)
  }
  catch {
    return true
  }
}
