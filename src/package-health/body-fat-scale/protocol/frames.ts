// A frame is a code, its length, perhaps the scale's type, and what it says. `writeData` puts the checksum behind it,
// which the length counts too.

/** Without a scale type. */
export const makeCommand = (code: number, ...payload: number[]) => [code, payload.length + 3, ...payload]

export const makeTypedCommand = (code: number, scaleType: number, ...payload: number[]) => [code, payload.length + 4, scaleType, ...payload]

export const sumOf = (bytes: number[]) => bytes.reduce((sum, byte) => sum + byte, 0) & 0xFF

/** A bit for each of these user slots, of which the first is 1. */
export const slotMask = (slots: number[] = []) => slots.reduce((mask, slot) => mask | 1 << slot - 1, 0) & 0xFF

/** Whether the packet holds a byte at each of these places. A packet may arrive cut short. */
export const reaches = (packet: number[] | undefined, lastByte: number): packet is number[] => !!packet && packet.length > lastByte
