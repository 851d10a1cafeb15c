/*
 * Runs a driver's own steps on a new link inside one command scope, then starts the weather and
 * the report without waiting for either. The connection generation noted at the start is compared
 * again after waits, so that work begun for a replaced link stops. A run found outdated this way
 * rejects with LinkOutdated, which cancels the scope but is neither logged here nor handed to
 * `onInitFailed`.
 */
import type { CommandScope } from '../commands'
import type { WatchLinkEvent } from './contract'
import type { DriverCore } from './DriverCore'
import type { InitRun } from './options'
import { emitAppEvent } from '@/events'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { sleep } from '@/utils/tools/timing'
import { bluetoothLogger } from '../logger'
import { syncWeather } from './weather'

const REPORT_DELAY_MS = 1000
const ANNOUNCE_DELAY_MS = 500

class LinkOutdated extends Error {}

async function reportAfterInit<Command extends object>(core: DriverCore<Command>, isCurrent: () => boolean) {
  const { report: { delayMs = REPORT_DELAY_MS, needsConnectedStatus, announcesItself }, texts } = core.options
  if (delayMs)
    await sleep(delayMs)
  if (!isCurrent() || (needsConnectedStatus && !useWatchStatusStore().isConnected))
    return
  await core.reportData()
  if (announcesItself)
    return
  await sleep(ANNOUNCE_DELAY_MS)
  if (!isCurrent())
    return
  emitAppEvent('reportDataSuccess')
  if (texts.reportAnnounced)
    bluetoothLogger.log(texts.reportAnnounced)
}

/** The driver's own steps and a clearing that is owed, in the scope "device-init", then the weather and the report: all only for the link that is up now. */
export async function initialiseDevice<Command extends object>(core: DriverCore<Command>, link?: WatchLinkEvent) {
  const { texts, initialise, onInitialised, onInitFailed, weather } = core.options
  const status = useWatchStatusStore()
  const generation = core.connectionGeneration
  const isCurrent = () => generation === core.connectionGeneration
  let scope: CommandScope<Command> | undefined

  function ensureCurrent() {
    if (!isCurrent())
      throw new LinkOutdated(texts.linkOutdated)
  }

  const run: InitRun<Command> = {
    link,
    async execute(options) {
      ensureCurrent()
      return core.executeCommand({ ...options, scope })
    },
    async wait(ms) {
      await sleep(ms)
      ensureCurrent()
    },
    setPowerLevel(powerLevel) {
      ensureCurrent()
      status.updateStatus({ powerLevel })
    },
  }

  try {
    scope = core.deviceInitScope = core.createCommandScope({ name: 'device-init' })
    await initialise(run)
    // `execute` compares generations only before its command, so a link lost during the driver's
    // last command is noticed here.
    ensureCurrent()
    await core.clearIfOwed()
    // `clearIfOwed` logs a failed clearing instead of throwing, so a link that dropped meanwhile
    // has to be caught here.
    ensureCurrent()
    scope.close()
  }
  catch (error) {
    const isOutdated = error instanceof LinkOutdated
    scope?.cancel(isOutdated ? texts.linkOutdated : texts.initCancelled)
    if (!isOutdated)
      bluetoothLogger.error(texts.initFailed, { generation, error })
    // A command cut off by a drop can reject with some other error than LinkOutdated, so the
    // generation decides, not the class.
    if (isCurrent())
      onInitFailed?.(error)
    throw error
  }
  finally {
    // A newer run may already have put its own scope here, which this one must not remove.
    if (core.deviceInitScope === scope)
      core.deviceInitScope = undefined
  }

  bluetoothLogger.success('设备初始化完成', { generation, powerLevel: status.powerLevel })
  onInitialised?.()
  if (weather)
    void syncWeather(weather, isCurrent)
  // The report controller has logged what went wrong.
  reportAfterInit(core, isCurrent).catch(() => {})
}
