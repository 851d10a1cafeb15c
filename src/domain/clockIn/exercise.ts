/** An exercise of the catalogue, which burns `kcal` in `minutes`. */
export interface SportItem {
  id: number
  name: string
  imageUrl: string
  kcal: number
  minutes: number
}

export interface SportClockInRecord {
  sportName: string
  minutes: number
  totalKcal: number
  /** The time that it was clocked in for. */
  createTime: string
}

export interface SportClockIn {
  userId: number
  upType: number
  list: { sportId: number, minutes: number }[]
  time: string
}

/** The rate per minute is rounded up first: 10 minutes at 100 kcal in 30 are 40 kcal. */
export const kcalBurnt = (sport: SportItem, minutes: number) => sport.minutes > 0 ? Math.ceil(sport.kcal / sport.minutes) * minutes : 0
