// What the drivers on the app's own Bluetooth layer share beyond the core.
import type { InitRun } from './options'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { isAndroid } from '@/utils/tools/system'

const ANDROID_SETTLE_MS = 2000

/** The listener for "bleScanState". */
export function onScanStateChange(isScanning: boolean) {
  useWatchStatusStore().updateStatus({ isScanning })
}

/** On Android a new link gets a moment before its first command. */
export async function settleOnAndroid({ wait }: Pick<InitRun<object>, 'wait'>) {
  if (isAndroid())
    await wait(ANDROID_SETTLE_MS)
}
