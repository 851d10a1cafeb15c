export enum RankType {
  /** By the average score of the last 30 days. */
  Champion = 0,
  /** By the number of days with a clock-in. */
  Persistence = 1,
}

export interface RankingEntry {
  /** From 1. */
  rank: number
  name?: string | null
  avatarUrl?: string | null
  /** The average score or the number of days. */
  num?: number | null
}

export interface RankingAnswer {
  rankingList?: RankingEntry[] | null
  /** The user's own. */
  num?: number | null
  rank?: number | null
}

const LONGEST_SHOWN = 10

/** Leaves the first character and, from three on, the last: "欧**柏". */
export function maskName(name: string | null | undefined) {
  const [first = '', ...others] = name ?? ''
  const last = others.pop()
  if (last === undefined)
    return first
  return others.length ? first + '*'.repeat(others.length) + last : `${first}*`
}

export function shownName(name: string | null | undefined) {
  const masked = [...maskName(name)]
  return masked.length > LONGEST_SHOWN ? `${masked.slice(0, LONGEST_SHOWN).join('')}...` : masked.join('')
}
