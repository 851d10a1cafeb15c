export interface UserIntegralInfo {
  balance?: number | null
}

/** The points that were earned last. The back end tells of them once. */
export interface LastIntegral {
  num: number
  /** The days signed in without a gap. */
  dayIndex: number
  /** What tomorrow's sign-in brings. */
  nextNum: number
}
