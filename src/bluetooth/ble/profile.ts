/*
 * Fills in a partial connection profile so that its users find every field present; only `mtu` may
 * still be undefined.
 */
import type { BleConnectionProfile } from './types'

export type FullProfile = ReturnType<typeof normalizeProfile>

const DEFAULT_TIMEOUT = 10000

/**
 * Converts nothing: '5000', NaN, Infinity and 0 all fail, so a timeout given as any of them
 * becomes 10000.
 */
export const isPositive = (value: unknown): value is number => Number.isFinite(value) && value as number > 0

export function normalizeProfile(profile: BleConnectionProfile = {}) {
  // The two `auto` switches for services and notifications need an explicit true, whereas
  // `autoReconnect` is on unless it is exactly false.
  return {
    deviceId: profile.deviceId ?? '',
    serviceId: profile.serviceId ?? '',
    writeCharacteristicId: profile.writeCharacteristicId ?? '',
    notifyCharacteristicId: profile.notifyCharacteristicId ?? '',
    readCharacteristicId: profile.readCharacteristicId ?? '',
    autoScanServices: profile.autoScanServices === true,
    autoSubscriptionNotify: profile.autoSubscriptionNotify === true,
    autoReconnect: profile.autoReconnect !== false,
    reconnectInterval: profile.reconnectInterval ?? 0,
    reconnectTimes: profile.reconnectTimes ?? 0,
    timeout: isPositive(profile.timeout) ? profile.timeout : DEFAULT_TIMEOUT,
    mtu: isPositive(profile.mtu) ? profile.mtu : undefined,
  }
}
