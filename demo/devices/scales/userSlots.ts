import type { KnownUser } from './indices'

/** What a scale knows of a user. He is described only after he has his slot. */
export interface SlotUser extends Partial<KnownUser> {
  key: number
  birthYear?: number
  /** The number by which the scale knows the way to work out his indices. */
  algorithm?: number
}

const SLOTS = [1, 2, 3, 4, 5, 6, 7, 8]

/** The users whom a scale remembers, and the visitor, whose slot and key are the same on all scales of a kind. */
export class UserSlots extends Map<number, SlotUser> {
  constructor(readonly visitor: number, key: number) {
    super([[visitor, { key }]])
  }

  /** Gives the slot, unless all are taken. */
  register(key: number) {
    const slot = SLOTS.find(slot => !this.has(slot))
    if (slot)
      this.set(slot, { key })
    return slot
  }

  opens(slot: number, key: number) {
    return this.get(slot)?.key === key
  }

  /** A bit stands for each slot. */
  remove(mask: number) {
    SLOTS.filter(slot => Math.floor(mask / 2 ** (slot - 1)) % 2).forEach(slot => this.delete(slot))
  }
}
