// What an elderly-care device is told about the Wi-Fi network, and what it answers.
import { utf8Bytes } from '@/utils/utf8'

export enum ProvisioningStatus {
  Malformed = 1,
  Failed = 2,
  Joined = 3,
  /** The only one that is not final. */
  Joining = 4,
}

export type WifiCredentialPacket = Uint8Array

const KEY_CHARACTERS = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789'
const KEY_LENGTH = 16
const HEADER = 0xA7
const PAYLOAD_SIZE = 18
/** Their count and a packet's number share one byte. */
const MAX_PACKETS = 15

export function drawProvisioningKey() {
  return Array.from({ length: KEY_LENGTH }, () => KEY_CHARACTERS[Math.floor(KEY_CHARACTERS.length * Math.random())]).join('')
}

const credentialBytes = (name: string, password: string) => utf8Bytes(`${name}|${password}`)

export const fitsInPackets = (name: string, password: string) => credentialBytes(name, password).length <= MAX_PACKETS * PAYLOAD_SIZE

export function credentialPackets(name: string, password: string): WifiCredentialPacket[] {
  const bytes = credentialBytes(name, password)
  const count = Math.ceil(bytes.length / PAYLOAD_SIZE)
  return Array.from({ length: count }, (_, index) => {
    const packet = new Uint8Array(2 + PAYLOAD_SIZE)
    packet.set([HEADER, count << 4 | index + 1, ...bytes.subarray(index * PAYLOAD_SIZE, (index + 1) * PAYLOAD_SIZE)])
    return packet
  })
}
