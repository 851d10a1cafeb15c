// A watch whose firmware upgrade broke off waits in its boot loader, under another address, and can't be connected as usual.
// The phone keeps what the next try needs, over a restart and a sign-out: no one else knows it.
import type { StrandedWatch } from '@/utils/storage'
import { storage } from '@/utils/storage'

export const STRANDED_ADVICE = '设备升级未完成，请在佩戴管理中点“在线升级”完成升级'

const keyOf = (address: string) => `stranded-watch__${address.toUpperCase()}` as const

export const strandedWatch = (address: string) => storage.get(keyOf(address))
/** Call it before the watch is told to leave its normal mode. */
export const noteStranded = (address: string, watch: StrandedWatch) => storage.set(keyOf(address), watch)
export const forgetStranded = (address: string) => storage.remove(keyOf(address))
