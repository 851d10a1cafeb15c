/** The closed libraries listen with records of functions, of which each may be missing. */
export class CallbackHolder<Callbacks extends object> {
  private readonly records = new Set<Callbacks>()

  addCallback = (callbacks: Callbacks) => void this.records.add(callbacks)
  removeCallback = (callbacks: Callbacks) => void this.records.delete(callbacks)

  protected tell<Name extends keyof Callbacks>(name: Name, ...args: Callbacks[Name] extends ((...args: infer Args) => void) | undefined ? Args : never) {
    for (const record of [...this.records])
      (record[name] as ((...args: unknown[]) => void) | undefined)?.(...args)
  }
}

/** As the libraries want the system's failures. */
export function toRcspFailure(failure: any) {
  return { errorCode: Number(failure?.errCode ?? failure?.code) || 0, msg: String(failure?.errMsg ?? failure?.message ?? '') }
}
