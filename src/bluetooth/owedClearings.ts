// A newly bound watch may hold a former wearer's readings. The note that it is still to be cleared is kept
// for each user and watch, over a restart and a sign-out, since any time may pass until the watch is in reach.
import { appCache } from '@/utils/cache'

const keyOf = (address: string) => `watch-clearing-owed__${address.toUpperCase()}` as const

export const isClearingOwed = (address: string) => appCache.get(keyOf(address))
export const oweClearing = (address: string) => void appCache.set(keyOf(address), true)
export const settleClearing = (address: string) => void appCache.remove(keyOf(address))
