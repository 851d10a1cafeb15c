import type { CancellationToken } from './CancellationToken'

export interface CommandLogContext {
  /** Keeps request and response out of the log. */
  isEcg?: boolean
  request?: unknown
  [field: string]: unknown
}

export interface CommandOptions<Command extends object> {
  name?: string
  /** What the transport needs. An `onResponse` in it gets every answer. */
  command: Command
  /** Counts from the start of the command, and anew from each of its answers. */
  timeout?: number
  /** Higher runs first. */
  priority?: number
  logContext?: CommandLogContext
  /** A failure with one of these codes still rejects, but is logged as an ordinary answer. */
  expectedErrorCodes?: number[]
  scope?: CommandScope
}

/** What the queue gives its transport with each command. */
export interface ExecutionContext {
  taskId: string
  taskName: string
  logContext: CommandLogContext
  cancellationToken: CancellationToken
  refreshTimeout: () => void
  onResponse: (answer: unknown) => void
}

export type CommandExecutor<Command extends object> = (command: Command, context: ExecutionContext) => unknown

export interface ScopeOptions {
  name: string
  /** Commands from outside are refused rather than left waiting. */
  rejectOnConflict?: boolean
}

/** Gives one piece of work the watch to itself, until it is closed or cancelled. */
export interface CommandScope<Command extends object = any> {
  readonly name: string
  readonly rejectOnConflict: boolean
  isClosed: boolean
  enqueue: <Result = unknown>(options: CommandOptions<Command>) => Promise<Result>
  /** Throws, and stays open, while one of its commands is queued or running. */
  close: () => void
  /** Closes it and fails its commands. */
  cancel: (message?: string, code?: number) => void
}
