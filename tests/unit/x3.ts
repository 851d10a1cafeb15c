import { hexToBytes } from '@/bluetooth/hex'

/** The frames among the writes to an X3 as "group/id", without the acknowledgements. */
export function commandsIn(writes: string[]) {
  return writes.map(hexToBytes).filter(bytes => bytes.length > 8).map(bytes => `${bytes[8]}/${bytes[10]}`)
}
