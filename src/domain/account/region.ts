/** A province, a city or a district. */
export interface AreaNode {
  areaId: number
  areaName: string
  /** 1 province, 2 city, 3 district. Only where the levels are asked for one by one. */
  level?: number
  areas?: AreaNode[] | null
}
