/*
 * Runs a promise-returning call again after a failure, with growing pauses, until it succeeds, the
 * caller aborts or the retries are spent.
 */
import { createAbortError, isAbortError } from './ReportError'

export const retryConfig = { MAX_RETRY_COUNT: 2, INITIAL_RETRY_DELAY_MS: 1000, BACKOFF_MULTIPLIER: 2 }

interface RetryOptions {
  config?: typeof retryConfig
  shouldAbort?: () => boolean
  /** Counts from 1. */
  onAttempt?: (attemptNumber: number) => void
}

/** For calls to the back end, never for commands to a watch. */
export async function retryOperation<Result>(operation: () => Promise<Result>, { config = retryConfig, shouldAbort, onAttempt }: RetryOptions = {}) {
  for (let retries = 0; ; retries++) {
    if (shouldAbort?.())
      throw createAbortError()
    onAttempt?.(retries + 1)
    try {
      return await operation()
    }
    catch (error) {
      if (isAbortError(error) || retries >= config.MAX_RETRY_COUNT)
        throw error
    }
    // With the defaults the pauses are 1000 and 2000 ms, so three attempts at most; an abort
    // during a pause takes effect at its end.
    await new Promise(resolve => setTimeout(resolve, config.INITIAL_RETRY_DELAY_MS * config.BACKOFF_MULTIPLIER ** retries))
  }
}
