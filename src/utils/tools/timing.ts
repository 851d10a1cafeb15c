type Timer = ReturnType<typeof setTimeout> | undefined

/**
 * Runs once for a burst of calls: `wait` after the last of them or, when `immediate`,
 * at the first, with every further call prolonging the quiet time.
 */
export function debounce<Args extends unknown[]>(run: (...args: Args) => unknown, wait = 500, immediate = false) {
  let timer: Timer
  return (...args: Args) => {
    const startsBurst = timer === undefined
    clearTimeout(timer)
    timer = setTimeout(() => {
      timer = undefined
      if (!immediate)
        run(...args)
    }, wait)
    if (immediate && startsBurst)
      run(...args)
  }
}

/** Runs `wait` after a call, with that call's arguments. Calls in between are dropped. */
export function throttle<Args extends unknown[]>(run: (...args: Args) => unknown, wait = 500) {
  let timer: Timer
  return (...args: Args) => {
    timer ??= setTimeout(() => {
      timer = undefined
      run(...args)
    }, wait)
  }
}

/** Runs `first`, and `second` a while after it, but never with a `secondDelay` of 0. Returns the function that cancels both. */
export function delayRun(first?: () => unknown, firstDelay = 0, second?: () => unknown, secondDelay = 0) {
  let timer = setTimeout(() => {
    // Set before `first` runs, so that it too can cancel the rest.
    if (second && secondDelay > 0)
      timer = setTimeout(second, secondDelay)
    first?.()
  }, firstDelay)
  return () => clearTimeout(timer)
}

export function sleep(ms: number) {
  return new Promise<void>(resolve => setTimeout(resolve, ms))
}

/** Settles as `work` does, or fails with `timedOut()` when that takes longer. The work itself goes on. */
export function withTimeout<Result>(work: Promise<Result>, ms: number, timedOut: () => Error) {
  let timer: Timer
  const timeout = new Promise<never>((_, reject) => timer = setTimeout(() => reject(timedOut()), ms))
  return Promise.race([work, timeout]).finally(() => clearTimeout(timer))
}
