import type { CommandLogContext, CommandOptions, ExecutionContext } from '../commands'
import type { WatchReportResult } from '../report'
import type { WatchLink, WatchLinkEvent } from './contract'
import type { EcgOperations } from './ecg'
import type { DriverTexts } from './texts'
import type { WeatherSync } from './weather'
import type { WatchReportParams } from '@/domain/watch/uploads'

/** The queue's options and the transport's command fields in one record. */
export type ExecuteOptions<Command extends object> = Omit<CommandOptions<Command>, 'command'> & Command

export type Execute<Command extends object> = <Result = unknown>(options: ExecuteOptions<Command>) => Promise<Result>

/** One initialisation, for one link. Once that link is gone, `wait` and `execute` end it silently. */
export interface InitRun<Command extends object> {
  /** The event that announced the link; none when the driver started the run itself. */
  link?: WatchLinkEvent
  execute: Execute<Command>
  wait: (ms: number) => Promise<void>
  setPowerLevel: (percent: number) => void
}

/** All in which the drivers differ. */
export interface DriverOptions<Command extends object> {
  /** The queue's owner. */
  owner: string
  texts: DriverTexts
  /** Where "bleConnectState" comes from: usually the driver itself. */
  link: WatchLink
  /** Further events of the link that the driver hears from `initListeners` until `destroy`. */
  listeners?: Record<string, (payload: any) => void>
  transport: { execute: (command: Command & ExecutionContext) => unknown, destroy: () => void }
  interCommandDelayMs?: number
  /** How a command shows in the log. `name` is the caller's; the result's `name` counts only without one, and its `request` only when the caller gave none. */
  describeCommand: (command: Command, name?: string) => { name: string } & CommandLogContext
  /** Adds what every command needs, such as `waitResponse` and `matchResponse`. */
  completeCommand?: (command: Command) => Command
  ecg?: Pick<EcgOperations, 'teardownEcg' | 'resetEcgSession'>

  /** While true, link events are not this driver's. */
  ignoresLink?: () => boolean
  /** Otherwise only WAITING and IN_DISCONNECTING are a drop. */
  dropsOnAnyState?: boolean
  reportDropReason?: () => string
  /** After the core has ended the report, the ECG session and the commands. */
  onLinkDown?: (event: WatchLinkEvent) => void
  /** Before the initialisation. False leaves it to the driver to call `initialise` later. */
  onLinkUp?: (event: WatchLinkEvent) => boolean | void

  /** The model's own steps, inside the scope "device-init". */
  initialise: (run: InitRun<Command>) => Promise<void>
  /** Makes the watch forget its readings, by commands that go through `execute`. Without it, a clearing that is owed counts as done. */
  clearHistory?: (execute: Execute<Command>) => Promise<unknown>
  /** These two are not called for a link that is gone. */
  onInitialised?: () => void
  onInitFailed?: (error: unknown) => void
  weather?: WeatherSync

  report: {
    run: (options: WatchReportParams) => Promise<WatchReportResult>
    abort: (reason?: string) => Promise<boolean>
    /** From the initialisation to the automatic report; 1000 ms unless given. */
    delayMs?: number
    /** The automatic report is left out unless the status store says connected. */
    needsConnectedStatus?: boolean
    /** The report session sends "reportDataSuccess" itself. */
    announcesItself?: boolean
  }

  /** The first thing `destroy` does: forget the single instance, fail a pending connect. */
  onDestroy?: (reason: string) => void
}
