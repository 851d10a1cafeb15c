import { ref } from 'vue'

export interface SubmitLock {
  lock: () => void
  unlock: () => void
}

/** Drops taps while locked. The handler checks its form, locks before its request and unlocks when that settles. */
export function useSubmitGuard<Args extends unknown[]>(handler: (control: SubmitLock, ...args: Args) => unknown) {
  const locked = ref(false)
  const control = {
    lock: () => void (locked.value = true),
    unlock: () => void (locked.value = false),
  }

  // The promise is passed on so that Vue's error handler sees a handler's failure.
  async function trigger(...args: Args) {
    if (!locked.value)
      await handler(control, ...args)
  }

  return { trigger, locked }
}
