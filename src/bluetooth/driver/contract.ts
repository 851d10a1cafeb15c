import type { WatchReportResult } from '../report'
import type { EcgOperations } from './ecg'
import type { WatchConnectState } from '@/domain/watch/connectState'
import type { WatchReportOptions } from '@/domain/watch/uploads'

/** What a driver is built for. */
export interface WatchKind {
  /** 0 is a Bluetooth watch. */
  watchType: number
  /** The model code. */
  deviceType: string
}

export interface WatchConnectParams extends WatchKind {
  /** The watch's Bluetooth address, or the id that the phone's system gives it. */
  deviceId: string
  deviceName?: string
  /** The system's id, for drivers that connect by it. */
  uuid?: string
  /** The watch is not bound to the account yet: its initialisation waits for `completePairing`. */
  isPairing?: boolean
}

export type ConnectDeviceParams = Partial<WatchConnectParams> & { sessionId?: number }

export interface WatchLinkEvent {
  state: WatchConnectState
  deviceId?: string
  source?: string
}

interface WatchLinkEvents {
  bleConnectState: WatchLinkEvent
  /** Truthy while the phone's Bluetooth is available. */
  bleState: unknown
}

export interface WatchLink {
  on: (event: keyof WatchLinkEvents, listener: (payload: any) => void) => unknown
  off: (event: keyof WatchLinkEvents, listener: (payload: any) => void) => unknown
}

export interface Ending {
  reason?: string
}

/** The user gives the watch up: no driver may refuse that. */
export const UNBIND_REASON = 'unbind-device'

/**
 * A driver: it speaks to one family of watches. Its further public methods, such as the settings,
 * are called by name through `invokeWatchManager`, with one argument at most.
 * A disconnect calls `assertCanDisconnect`, `beforeDisconnect`, `close` and `destroy`; then the driver is never used again.
 */
export interface WatchManager extends WatchLink, Partial<EcgOperations> {
  /** The model code; set right after construction. */
  deviceType: string
  /** False keeps the app's Bluetooth adapter open after a disconnect. */
  usesSharedAdapter?: boolean
  /** Resolves when the watch is usable. */
  connectDevice: (params: ConnectDeviceParams) => Promise<unknown>
  /** Throws to refuse. */
  assertCanDisconnect?: (ending: Ending) => unknown
  beforeDisconnect?: (ending: Ending) => Promise<unknown>
  /** Drops the link. */
  close: () => Promise<unknown>
  destroy: (ending: Ending) => Promise<unknown>
  reportData?: (options?: WatchReportOptions) => Promise<WatchReportResult | undefined>
  abortReport?: (reason?: string) => Promise<boolean>
  /** Clears a newly bound watch; does nothing for any other. */
  clearIfOwed?: () => Promise<void>
  unbindDevice?: (deviceId: string) => Promise<unknown>
}
