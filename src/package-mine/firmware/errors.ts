import type { OtaCode, OtaStage } from '@/bluetooth/driver/ota'

interface Details {
  recoverable?: boolean
  nativeCode?: number
  cause?: unknown
}

/** Whatever an engine fails with by itself. */
export class OtaError<Code extends string = OtaCode> extends Error {
  override readonly name = 'OtaError'
  override readonly cause?: unknown
  readonly recoverable: boolean
  readonly nativeCode?: number

  constructor(readonly code: Code, message: string, readonly stage: OtaStage, { recoverable = true, nativeCode, cause }: Details = {}) {
    super(message)
    this.recoverable = recoverable
    this.nativeCode = nativeCode
    this.cause = cause
  }
}

const logged = new WeakSet<object>()

function chainOf(error: unknown) {
  const chain: object[] = []
  let link = error as { error?: unknown, cause?: unknown } | undefined
  while (link && typeof link === 'object' && !chain.includes(link)) {
    chain.push(link)
    link = (link.error ?? link.cause) as typeof link
  }
  return chain
}

/** Writes an error once, where it was first met, however many layers wrap it and pass it on. */
export function logOtaError(message: string, error: unknown, details?: object) {
  const chain = chainOf(error)
  if (chain.some(link => logged.has(link)))
    return
  chain.forEach(link => logged.add(link))
  console.error(message, { ...details, error })
}
