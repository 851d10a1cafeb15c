import type { AreaNode } from '@/domain/account/region'

export interface RegionWheels {
  columns: string[][]
  rows: number[]
  /** What the wheels stand on, from the province down. Shorter where a region has no subdivisions. */
  path: AreaNode[]
  /** The wheels after the user has turned them to these rows. Those to the right of a turned one begin anew. */
  turn: (rows: number[]) => RegionWheels
}

const LEVELS = [0, 1, 2]

/** Each wheel stands on its id, or on its first entry when it has no such one. */
export function regionWheels(provinces: AreaNode[], ids: (number | string | null | undefined)[] = []): RegionWheels {
  const offers = [provinces]
  const rows = LEVELS.map((level) => {
    const row = Math.max(0, offers[level].findIndex(({ areaId }) => String(areaId) === String(ids[level])))
    offers.push(offers[level][row]?.areas ?? [])
    return row
  })
  return {
    columns: LEVELS.map(level => offers[level].map(({ areaName }) => areaName)),
    rows,
    path: rows.flatMap((row, level) => offers[level][row] ?? []),
    turn: turned => regionWheels(provinces, turned.map((row, level) => offers[level][row]?.areaId)),
  }
}
