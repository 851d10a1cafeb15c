/** False also for a time in the future, which means that the phone's clock was set back. */
export function isWithin(ms: number, since: number) {
  const elapsed = Date.now() - since
  return elapsed >= 0 && elapsed < ms
}
