import { setImmediate as promisesSettled } from 'node:timers/promises'

interface Timer { due: number, action: () => void, every?: number }

/** The programme's timers and running requests. Its time stands still while a request runs, and otherwise leaps from timer to timer. */
export class Schedule {
  /** The milliseconds that have been leapt. */
  elapsed = 0
  private readonly timers = new Map<number, Timer>()
  private readonly running = new Set<Promise<unknown>>()
  private lastId = 0

  constructor(private readonly onError: (error: unknown) => void) {}

  readonly setTimeout = (action: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => this.add(() => action(...args), ms, false)
  readonly setInterval = (action: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => this.add(() => action(...args), ms, true)
  readonly clear = (id: number) => void this.timers.delete(id)

  waitFor(work: Promise<unknown>) {
    const ending = work.catch(this.onError).finally(() => this.running.delete(ending))
    this.running.add(ending)
  }

  /** Ends when no request runs and no timer is due within `ms` of the beginning. */
  async pass(ms: number) {
    const end = this.elapsed + ms
    do {
      await promisesSettled()
      while (this.running.size) {
        await Promise.all(this.running)
        await promisesSettled()
      }
    } while (this.fireNext(end))
    this.elapsed = end
  }

  private add(action: () => void, ms: number, repeats: boolean) {
    // Without a least delay, a timer that sets itself again would stop the time.
    const delay = Math.max(ms || 0, 1)
    this.timers.set(++this.lastId, { action, due: this.elapsed + delay, every: repeats ? delay : undefined })
    return this.lastId
  }

  private fireNext(end: number) {
    const [next] = [...this.timers].filter(([, { due }]) => due <= end).sort(([, a], [, b]) => a.due - b.due)
    if (!next)
      return false
    const [id, timer] = next
    this.elapsed = timer.due
    if (timer.every)
      timer.due += timer.every
    else
      this.timers.delete(id)
    try {
      timer.action()
    }
    catch (error) {
      this.onError(error)
    }
    return true
  }
}
