/*
 * Keeps the advertised service UUIDs in one set for all advertisers. Each advertiser remembers its
 * own last UUID, so a new start replaces it and stop or close takes just that one out.
 */
import type * as Real from '@/platform/bleAdvertiser'
import { radio } from '../devices/switches'
import { onPhoneReset, systemFailure } from './controls'

/** The service UUIDs that the phone advertises at the moment. */
export const advertisedUuids = new Set<string>()

export const createBleAdvertiser: typeof Real.createBleAdvertiser = async () => {
  let own = ''
  const stop = async () => void advertisedUuids.delete(own)
  return {
    async start(serviceUuid) {
      if (!radio.isOn)
        throw systemFailure('startAdvertising', 'not available')
      await stop()
      advertisedUuids.add(own = serviceUuid)
    },
    stop,
    close: stop,
  }
}

onPhoneReset(() => advertisedUuids.clear())
