/*
 * Hands a device's commands to the executor one after another. `enqueue` wraps an accepted command
 * in a `CommandTask`, and `runNext` starts the best candidate if nothing is running and no pause
 * is on. The end of a task comes back through `afterCommand`, which frees the place and keeps the
 * chain going. An open scope narrows the candidates to its own tasks. Clearing, a new link,
 * destruction and the end of a scope all fail their tasks through `cancelTasks`, after changing
 * the state that `runNext` reads.
 */
import type { CommandExecutor, CommandOptions, CommandScope, ScopeOptions } from './types'
import { CommandError, CommandErrorCode } from './CommandError'
import { CommandTask } from './CommandTask'

export interface QueueOptions<Command extends object> {
  owner?: string
  executor: CommandExecutor<Command>
  defaultTimeout?: number
  interCommandDelayMs?: number
}

/** A driver's only way to its watch: one command at a time, and none of an earlier link. */
export class DeviceCommandQueue<Command extends object = any> {
  /** Counts the links. */
  generation = 1

  private readonly owner: string
  private readonly executor: CommandExecutor<Command>
  private readonly defaultTimeout: number
  private readonly interCommandDelayMs: number
  private sequence = 0
  private queued: CommandTask<Command>[] = []
  private running?: CommandTask<Command>
  private openScope?: CommandScope<Command>
  private delayTimer?: ReturnType<typeof setTimeout>
  private isDestroyed = false

  constructor({ owner = 'device', executor, defaultTimeout = 10_000, interCommandDelayMs = 0 }: QueueOptions<Command>) {
    if (typeof executor !== 'function')
      throw new TypeError('设备指令队列executor必须是函数')
    this.owner = owner
    this.executor = executor
    this.defaultTimeout = defaultTimeout
    this.interCommandDelayMs = interCommandDelayMs
  }

  /** Resolves with what the transport gives; rejects with a `CommandError`. */
  enqueue<Result = unknown>(options: CommandOptions<Command>) {
    // A refusal comes back as a rejection, not as a synchronous throw, and uses up no sequence
    // number.
    const refusal = this.refusalOf(options)
    if (refusal)
      return Promise.reject<Result>(refusal)
    const task = new CommandTask(this.owner, ++this.sequence, { ...options, timeout: options.timeout ?? this.defaultTimeout })
    this.queued.push(task)
    this.runNext()
    return task.outcome as Promise<Result>
  }

  /** A command that is already running finishes first; those that are queued wait for the scope's end. */
  createScope({ name, rejectOnConflict }: ScopeOptions) {
    if (this.isDestroyed)
      throw this.error(CommandErrorCode.DESTROYED)
    if (!name)
      throw new TypeError('作用域名称不能为空')
    if (this.openScope)
      throw this.error(CommandErrorCode.SCOPE_CONFLICT, `独占作用域冲突：${this.openScope.name}`, name)

    const scope: CommandScope<Command> = {
      name,
      rejectOnConflict: rejectOnConflict === true,
      isClosed: false,
      // The scope is put in last, so it replaces any scope that the options carry.
      enqueue: options => scope.isClosed ? Promise.reject(this.closedScopeError(scope)) : this.enqueue({ ...options, scope }),
      close: () => this.closeScope(scope),
      cancel: (message = `${name}作用域已取消`, code = CommandErrorCode.CANCELLED) => this.endScope(scope, code, message),
    }
    this.openScope = scope
    return scope
  }

  /** Fails every command and closes the open scope. */
  clear(message = '设备指令队列已清空', code: number = CommandErrorCode.CLEARED) {
    if (this.openScope)
      this.openScope.isClosed = true
    // Forgetting the scope lets the queue open a new one, while whoever holds the old one sees
    // `isClosed`.
    this.openScope = undefined
    this.cancelTasks(() => true, code, message)
  }

  /** For each new link. False when the queue is destroyed. */
  nextGeneration(message = '设备连接已更新') {
    if (this.isDestroyed)
      return false
    // Fails the commands of the old link before the number goes up. A pause between commands is
    // left running, so the first command of the new link may still wait for its end.
    this.clear(message, CommandErrorCode.INTERRUPTED)
    return ++this.generation
  }

  destroy(message = '设备管理器已销毁') {
    // Set before `clear`: the end of the running command calls `runNext`, which must start nothing
    // more.
    this.isDestroyed = true
    this.clear(message, CommandErrorCode.DESTROYED)
    // Comes after `clear`, because cancelling the running command may just have started a pause.
    clearTimeout(this.delayTimer)
  }

  private refusalOf({ command, scope }: CommandOptions<Command>) {
    if (this.isDestroyed)
      return this.error(CommandErrorCode.DESTROYED)
    if (!command || typeof command !== 'object')
      return new TypeError('设备指令command不能为空')
    if (scope?.isClosed)
      return this.closedScopeError(scope)
    // Without `rejectOnConflict` a command from outside is accepted here and held back by
    // `runNext` instead.
    if (this.openScope?.rejectOnConflict && scope !== this.openScope)
      return this.error(CommandErrorCode.SCOPE_CONFLICT, `${this.openScope.name}期间不允许执行其他设备指令`, this.openScope.name)
  }

  private runNext() {
    if (this.running || this.delayTimer !== undefined || this.isDestroyed)
      return
    const candidates = this.queued.filter(task => !this.openScope || task.scope === this.openScope)
    if (!candidates.length)
      return
    // `>` keeps the earlier of two equals: priorities 0, 10, 0, 10 in order of arrival run as
    // second, fourth, first, third. `reduce` has no start value and would throw on an empty list,
    // hence the check above.
    const next = candidates.reduce((best, task) => task.priority > best.priority ? task : best)
    this.queued = this.queued.filter(task => task !== next)
    this.running = next
    next.run(this.executor, () => this.afterCommand())
  }

  private afterCommand() {
    this.running = undefined
    // The pause also follows a command that failed or was cancelled while running.
    if (this.interCommandDelayMs > 0) {
      this.delayTimer = setTimeout(() => {
        this.delayTimer = undefined
        this.runNext()
      }, this.interCommandDelayMs)
    }
    // Returns at once while a pause is on, since `delayTimer` is set; without a pause the next
    // command starts right here.
    this.runNext()
  }

  private closeScope(scope: CommandScope) {
    // A scope that has ended has no tasks left, so closing it again passes this check and then
    // does nothing in `endScope`.
    if ([this.running, ...this.queued].some(task => task?.scope === scope))
      throw this.error(CommandErrorCode.SCOPE_CONFLICT, `${scope.name}作用域仍有未完成任务`, scope.name)
    this.endScope(scope, CommandErrorCode.CANCELLED)
  }

  private endScope(scope: CommandScope, code: number, message?: string) {
    // Keeps a scope that is already over from dropping `openScope` when a later one holds it.
    if (scope.isClosed)
      return
    scope.isClosed = true
    // Dropped before the tasks are cancelled, because the end of the running one calls `runNext`,
    // which may then choose a command from outside.
    this.openScope = undefined
    this.cancelTasks(task => task.scope === scope, code, message)
    // Needed when none of the scope's commands was running: no task's end would then wake those
    // that waited outside.
    this.runNext()
  }

  /** The queued ones go first, so that the end of the running one starts none of them. */
  private cancelTasks(isMeant: (task: CommandTask<Command>) => boolean, code: number, message?: string) {
    const meant = [...this.queued, ...this.running ? [this.running] : []].filter(isMeant)
    this.queued = this.queued.filter(task => !isMeant(task))
    meant.forEach(task => task.cancel(code, message))
  }

  private closedScopeError({ name }: CommandScope) {
    return this.error(CommandErrorCode.CANCELLED, `${name || '设备操作'}作用域已关闭`, name)
  }

  private error(code: number, message?: string, scope?: string) {
    return new CommandError({ code, message, scope, owner: this.owner })
  }
}
