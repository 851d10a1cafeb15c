import type { AreaNode } from '@/domain/account/region'

interface RegionWheels {
  columns: string[][]
  rows: number[]
  /** What the wheels stand on, from the province down. Shorter where a region has no subdivisions. */
  path: AreaNode[]
  /** The wheels after the user has turned them to these rows. Those to the right of a turned one begin anew. */
  turn: (rows: number[]) => RegionWheels
}

const LEVELS = [0, 1, 2]

/** Each wheel stands on the entry with its id or name, or on its first one. */
export function regionWheels(provinces: AreaNode[], chosen: (number | string | null | undefined)[] = []): RegionWheels {
  const offers = [provinces]
  const rows = LEVELS.map((level) => {
    const row = Math.max(0, offers[level].findIndex(({ areaId, areaName }) => [String(areaId), areaName].includes(String(chosen[level]))))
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
