/*
 * Decodes an answer by its first byte and logs each failure, so callers need only check for a
 * missing result.
 */
import type { Bytes } from '../hex'
import type { T1Answer } from './decoders'
import { bluetoothLogger } from '../logger'
import { t1Decoders } from './decoders'

/** Never throws: what can't be decoded is logged and gives null. */
export function parseT1Packet(value?: Bytes): T1Answer | null | undefined {
  if (!value)
    return void bluetoothLogger.error('T1协议数据包无效')
  try {
    // A view on part of a larger buffer is copied first, so only its own bytes are decoded.
    const view = new DataView(new Uint8Array(value as ArrayBuffer).buffer)
    const code = view.getUint8(0)
    if (code in t1Decoders)
      return t1Decoders[code as keyof typeof t1Decoders](view)
    bluetoothLogger.error('T1协议命令不支持', { command: code.toString(16) })
  }
  catch (error) {
    bluetoothLogger.error('T1协议数据包解析失败', { error })
  }
  return null
}
