/** The report's errors use the same numbers with other meanings: tell them apart by `name`. */
export const CommandErrorCode = {
  FAILED: 30100,
  TIMEOUT: 30101,
  CANCELLED: 30102,
  INTERRUPTED: 30103,
  CLEARED: 30104,
  DESTROYED: 30106,
  DISCONNECTED: 30107,
  SCOPE_CONFLICT: 30108,
} as const

/**
 * Used when an error is made without a message. A code that is not listed here, such as a
 * transport's 20401, gets the `FAILED` text.
 */
const TEXTS: Record<number, string> = {
  [CommandErrorCode.FAILED]: '设备指令执行失败',
  [CommandErrorCode.TIMEOUT]: '设备指令执行超时',
  [CommandErrorCode.CANCELLED]: '设备指令已取消',
  [CommandErrorCode.INTERRUPTED]: '设备指令已中断',
  [CommandErrorCode.CLEARED]: '设备指令队列已清空',
  [CommandErrorCode.DESTROYED]: '设备管理器已销毁',
  [CommandErrorCode.DISCONNECTED]: '设备连接已断开',
  [CommandErrorCode.SCOPE_CONFLICT]: '设备操作作用域冲突',
}

interface CommandErrorOptions {
  code?: number
  message?: string
  cause?: unknown
  owner?: string
  scope?: string
  task?: { taskId: string, name: string, logContext: object, scope?: { name: string } }
}

export class CommandError extends Error {
  override name = 'CommandError'
  code: number
  taskId: string
  taskName: string
  owner: string
  scope: string
  logContext: object

  constructor({ code = CommandErrorCode.FAILED, message, cause, owner = '', scope, task }: CommandErrorOptions = {}) {
    super(message || TEXTS[code] || TEXTS[CommandErrorCode.FAILED])
    this.code = code
    this.taskId = task?.taskId ?? ''
    this.taskName = task?.name ?? ''
    this.owner = owner
    this.scope = scope || task?.scope?.name || ''
    this.logContext = task?.logContext ?? {}
    if (cause !== undefined)
      this.cause = cause
  }
}

/** With codes, only a failure that has one of them. */
export function isCommandError(error: unknown, ...codes: number[]): error is CommandError {
  return error instanceof CommandError && (!codes.length || codes.includes(error.code))
}

/**
 * A `CommandError` comes back as the same object and the options are ignored, so it keeps its
 * first code, owner and task. Anything else is wrapped and becomes the `cause`; fields in the
 * options win over those read from the failure.
 */
export function toCommandError(failure: unknown, options: CommandErrorOptions = {}) {
  if (isCommandError(failure))
    return failure
  // A failure may be null, undefined or a bare string: neither field is found then, and the
  // constructor falls back to 30100 and its text. A code that is 0 or not a number is passed over
  // as well.
  const { code, message } = (failure ?? {}) as { code?: unknown, message?: unknown }
  return new CommandError({
    code: typeof code === 'number' && code ? code : undefined,
    message: typeof message === 'string' ? message : undefined,
    cause: failure,
    ...options,
  })
}

/** The error, its `cause`, the cause of that, and so on. */
export function causeChain(error: unknown) {
  const chain: Record<string, unknown>[] = []
  // `includes` stops a cycle: with a.cause = b and b.cause = a the chain is [a, b]. A cause that
  // is no object, such as a string, ends the chain and is left out.
  for (let link = error as Record<string, unknown>; link && typeof link === 'object' && !chain.includes(link); link = link.cause as typeof link)
    chain.push(link)
  return chain
}

/**
 * The outermost link with a value wins. 0 and an empty string count as values.
 */
export function findInCauses(error: unknown, field: string) {
  return causeChain(error).map(link => link[field]).find(value => value !== undefined && value !== null)
}
