import type { EcgSessionHandlers } from '@/bluetooth/driver/ecg'
import { startWatchEcg, stopWatchEcg, subscribeWatchEcg, teardownWatchEcg } from '@/bluetooth/runtime'
import { useWatchStatusStore } from '@/store/modules/watchStatus'

/** Shared by all views, like the watch: what a closed view still cleans up must not end the next one's measurement. */
let currentRun: number | undefined
let runCount = 0

async function releaseUnlessInUse() {
  if (!currentRun)
    await teardownWatchEcg().catch(error => console.error('清理心电会话失败', error))
}

/** Rejects when the watch could not be started, unless the run has been ended meanwhile. */
export async function beginEcgRun(handlers: EcgSessionHandlers) {
  const run = currentRun = ++runCount
  for (const step of [teardownWatchEcg, () => subscribeWatchEcg(handlers), startWatchEcg]) {
    await step().catch(error => run === currentRun && Promise.reject(error))
    // The end came first, so it has not undone this step.
    if (run !== currentRun)
      return releaseUnlessInUse()
  }
}

/** Lets go of the watch. Never rejects. */
export function endEcgRun() {
  currentRun = undefined
  useWatchStatusStore().updateStatus({ isEcgCollecting: false })
  return releaseUnlessInUse()
}

/** The user's own stop. Never rejects. */
export async function stopEcgRun() {
  currentRun = undefined
  await stopWatchEcg().catch(error => console.error('停止心电失败', error))
  if (!currentRun)
    await endEcgRun()
}
