import type { CommandScope, ScopeOptions } from '@/bluetooth/commands'
import { CancellationToken } from '@/bluetooth/commands'
import { watchSession } from '@/utils/session'
import { createAbortError, createReportError, isAbortError, REPORT_ABORT_REASON, ReportErrorCode } from './ReportError'
import { retryConfig, retryOperation } from './retry'

export const USER_CHANGED_REASON = '用户登录状态已变更'

export interface ReportingManager {
  createCommandScope: (options: ScopeOptions) => CommandScope
}

/** The half of a report session that holds the watch, and lets go of everything at an abort. */
export class AbortableSession<Manager extends ReportingManager> {
  isAborted = false
  abortReason = REPORT_ABORT_REASON

  /** Cancelled by `abort`, with its reason. */
  protected readonly abortToken = new CancellationToken()

  private readonly signIn = watchSession()
  private commandScope?: CommandScope
  private deviceReadTask = Promise.resolve()

  constructor(protected readonly manager: Manager) {}

  abort(reason = REPORT_ABORT_REASON) {
    if (this.isAborted)
      return
    this.isAborted = true
    this.abortReason = reason
    this.abortToken.cancel(reason)
    this.commandScope?.cancel(reason, ReportErrorCode.REPORT_ABORTED)
    this.commandScope = undefined
  }

  /** A sign-out or another sign-in aborts the session too, also when no one has told it. */
  ensureNotAborted() {
    if (!this.signIn.isUnchanged())
      this.abort(USER_CHANGED_REASON)
    if (this.isAborted)
      throw createAbortError(this.abortReason)
  }

  /** For a `catch` that goes on after a failure, but not after an abort. */
  rethrowAbort(failure: unknown) {
    this.ensureNotAborted()
    if (isAbortError(failure))
      throw failure
  }

  /** Throws an abort as it is, and any other failure as the cause of a `ReportError`. */
  failWith(code: number, failure: unknown): never {
    this.rethrowAbort(failure)
    throw createReportError(code, {}, failure)
  }

  /** Opened at first use. Throws while other work holds the watch. */
  getCommandScope() {
    this.ensureNotAborted()
    return this.commandScope ??= this.manager.createCommandScope({ name: 'health-report' })
  }

  /** Cancels rather than closes: a command that a failed read left behind must not hold the watch for good. */
  releaseCommandScope() {
    this.commandScope?.cancel()
    this.commandScope = undefined
  }

  /** All reading from the watch happens in here. The scope is released when `read` ends, however it ends. */
  async readDevice<Result>(read: () => Promise<Result>) {
    this.ensureNotAborted()
    let readFinished!: () => void
    this.deviceReadTask = new Promise(resolve => readFinished = resolve)
    try {
      const result = await read()
      this.ensureNotAborted()
      return result
    }
    finally {
      this.releaseCommandScope()
      readFinished()
    }
  }

  waitDeviceReadFinished() {
    return this.deviceReadTask
  }

  /** Rejects at once at an abort. */
  pause(milliseconds: number) {
    return this.untilAborted(new Promise<void>(resolve => setTimeout(resolve, milliseconds)))
  }

  /**
   * Every call to the back end goes through here. `request` must send at once, without awaiting anything first:
   * the check before each attempt is what keeps a retry from going out under the next user's token.
   */
  callBackEnd<Answer>(request: () => Promise<Answer>, config = retryConfig) {
    return this.untilAborted(retryOperation(request, { config, onAttempt: () => this.ensureNotAborted() }))
  }

  /** An aborted run must not wait for a slow answer: until it ends, the report of the next link is refused. */
  private async untilAborted<Result>(work: Promise<Result>) {
    let leaveToken!: () => void
    const aborted = new Promise<never>((_, reject) => leaveToken = this.abortToken.onCancel(reason => reject(createAbortError(reason))))
    try {
      return await Promise.race([work, aborted])
    }
    finally {
      leaveToken()
      this.ensureNotAborted()
    }
  }
}
