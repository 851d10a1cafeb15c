import type { NearbyDevice } from './useNearbyDevices'
import type { HttpAnswer } from '@/api/types'
import { ApiModel } from '@/api/model'
import { isClearingOwed, oweClearing, settleClearing } from '@/bluetooth/owedClearings'
import { hasFragment } from '@/domain/devices/scan'
import { WATCH_MODELS } from '@/domain/watch/watchModels'
import { emitAppEvent } from '@/events'
import { isAppShown } from '@/services/lifecycle'
import { appCache } from '@/utils/cache'

const isRefusal = (failure: unknown) => typeof (failure as Partial<HttpAnswer> | undefined)?.data?.code === 'number'

/** Binds a watch that a scan has found, and has it connected. Rejects like the request, which has told the user why. */
export async function bindWatch({ name, macId, deviceId }: Pick<NearbyDevice, 'name' | 'macId' | 'deviceId'>) {
  const clearHistoryAfterConnect = !hasFragment(name, WATCH_MODELS.veepoo)
  const wasOwed = isClearingOwed(macId)
  // First, since the answer may get lost: then the watch is bound all the same, and a former wearer's readings may be on it.
  if (clearHistoryAfterConnect)
    oweClearing(macId)
  await ApiModel.device.BindDevice({ deviceCode: macId.replace(/:/g, ''), identifier: name, mac: macId }).catch((failure) => {
    if (isRefusal(failure) && !wasOwed)
      settleClearing(macId)
    throw failure
  })
  // Without this entry the connection would scan for the watch, and leaving the page would end that scan too.
  appCache.set(`device_mac_${macId}`, deviceId)
  // The next show connects it otherwise.
  if (isAppShown())
    emitAppEvent('watch-bluetooth-connect', { source: 'bluetoothScan.bindSuccess', clearHistoryAfterConnect, deviceId: macId })
}
