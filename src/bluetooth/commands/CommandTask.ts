/*
 * Carries a single command through the executor to the one promise its caller waits on. The
 * executor's result, its failure, the timeout and `cancel` all meet in `settle`, which lets just
 * the first of them through. Settling stops the timer, answers the caller and then calls `onEnd`,
 * so that the queue can go on; after that `cancel` tells the transport through the token.
 */
import type { CommandExecutor, CommandLogContext, CommandOptions, CommandScope } from './types'
import { bluetoothLogger } from '@/bluetooth/logger'
import { CancellationToken } from './CancellationToken'
import { CommandError, CommandErrorCode, findInCauses, toCommandError } from './CommandError'

/** One command from its queueing to its end. It ends once: whatever its transport says after that is dropped. */
export class CommandTask<Command extends object> {
  readonly taskId: string
  readonly name: string
  readonly priority: number
  readonly logContext: CommandLogContext
  readonly scope?: CommandScope
  readonly outcome: Promise<unknown>

  private readonly token = new CancellationToken()
  private resolve!: (result: unknown) => void
  private reject!: (error: CommandError) => void
  private onEnd?: () => void
  private timer?: ReturnType<typeof setTimeout>
  private lastResponse?: unknown
  private isSettled = false

  constructor(private readonly owner: string, sequence: number, private readonly options: CommandOptions<Command> & { timeout: number }) {
    this.taskId = `${owner}-CMD-${Date.now()}-${sequence}`
    this.name = options.name || '设备指令'
    this.priority = options.priority ?? 0
    this.logContext = options.logContext ?? {}
    this.scope = options.scope
    this.outcome = new Promise((resolve, reject) => {
      this.resolve = resolve
      this.reject = reject
    })
  }

  run(executor: CommandExecutor<Command>, onEnd: () => void) {
    this.onEnd = onEnd
    bluetoothLogger.log(`发送蓝牙指令：${this.name}`, this.exchange())
    this.refreshTimeout()
    // The executor is called in a microtask, so a task cancelled right after `run` sends nothing,
    // and the token listeners of a command cancelled just before have been called by then. A
    // synchronous throw in the executor also ends up in `fail`.
    Promise.resolve()
      .then(() => this.isSettled || this.execute(executor))
      .then(result => this.succeed(result), failure => this.fail(failure))
  }

  cancel(code: number, message?: string) {
    const error = new CommandError({ code, message, owner: this.owner, task: this })
    if (this.fail(error))
      this.token.cancel(error.message)
  }

  private execute(executor: CommandExecutor<Command>) {
    const { command } = this.options
    return executor(command, {
      taskId: this.taskId,
      taskName: this.name,
      logContext: this.logContext,
      cancellationToken: this.token,
      refreshTimeout: () => this.refreshTimeout(),
      onResponse: (answer) => {
        (command as { onResponse?: (answer: unknown) => void }).onResponse?.(answer)
        this.lastResponse = answer
      },
    })
  }

  /**
   * Gives the command its full time again. After the end it sets no timer, so an executor that
   * calls this late leaves nothing behind.
   */
  private refreshTimeout() {
    clearTimeout(this.timer)
    if (!this.isSettled)
      this.timer = setTimeout(() => this.cancel(CommandErrorCode.TIMEOUT), this.options.timeout)
  }

  private succeed(result: unknown) {
    this.settle(() => {
      // The log prefers the last answer given to `onResponse`, while the caller gets what the
      // executor resolved with.
      bluetoothLogger.log(`收到蓝牙数据：${this.name}`, this.exchange(this.lastResponse ?? result))
      this.resolve(result)
    })
  }

  private fail(failure: unknown) {
    return this.settle(() => {
      const error = toCommandError(failure, { owner: this.owner, task: this })
      // The second search starts at the cause, so the wrapper's own code is not compared. For a
      // failure { cause: { resultCode: '144001' } } the first search finds the string, and
      // `Number` lets it match a listed 144001.
      const codes = [findInCauses(error, 'resultCode'), findInCauses(error.cause, 'code')]
      const fields = { error, ...this.exchange(this.lastResponse) }
      if (codes.some(code => this.options.expectedErrorCodes?.includes(Number(code))))
        bluetoothLogger.log(`收到蓝牙数据：${this.name}`, fields)
      else
        bluetoothLogger.error('设备指令执行失败', { ...fields, taskName: this.name })
      this.reject(error)
    })
  }

  private settle(answerCaller: () => void) {
    if (this.isSettled)
      return false
    // Set before anything is called, so that nothing started from here can settle the task a
    // second time.
    this.isSettled = true
    clearTimeout(this.timer)
    answerCaller()
    // A task cancelled while it was still queued has no `onEnd`, because `run` sets it.
    this.onEnd?.()
    return true
  }

  private exchange(response?: unknown) {
    return this.logContext.isEcg ? {} : { request: this.logContext.request, response }
  }
}
