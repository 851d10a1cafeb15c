import type { SimulatedDevice } from '../central'
import { lowFirst, numberOf } from './wire'

export const FIRMWARE_CHARACTERISTIC = '00010203-0405-0607-0809-0A0B0C0D2B12'
export const firmwareService: SimulatedDevice['services'] = { '00010203-0405-0607-0809-0A0B0C0D1912': { [FIRMWARE_CHARACTERISTIC]: ['write'] } }

function crcOf(bytes: number[]) {
  let crc = 0xFFFF
  for (const byte of bytes) {
    crc ^= byte
    for (let bit = 0; bit < 8; bit++)
      crc = crc % 2 ? Math.floor(crc / 2) ^ 0xA001 : crc / 2
  }
  return lowFirst(crc)
}

const startsWith = (frame: number[], ...bytes: number[]) => bytes.every((byte, index) => frame[index] === byte)

/** Takes an image block by block. */
export class FirmwareReceiver {
  /** The image that has arrived whole, with what fills up its last block. */
  image?: number[]
  private blocks?: number[][]

  /** False for a frame that is damaged or out of turn. */
  take(frame: number[]) {
    if (frame.length === 2 && startsWith(frame, 0x01, 0xFF)) {
      this.blocks = []
      return true
    }
    const content = frame.slice(0, -2)
    if (!this.blocks || !startsWith(frame.slice(-2), ...crcOf(content)))
      return false
    if (frame.length === 20 && numberOf(frame.slice(0, 2)) === this.blocks.length) {
      this.blocks.push(content.slice(2))
      return true
    }
    const last = this.blocks.length - 1
    if (!startsWith(frame, 0x02, 0xFF, ...lowFirst(last), ...lowFirst(0xFFFF - last)))
      return false
    this.image = this.blocks.flat()
    this.blocks = undefined
    return true
  }
}
