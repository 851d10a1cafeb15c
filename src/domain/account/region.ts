/** A province, a city or a district. */
export interface AreaNode {
  areaId: number
  areaName: string
  areas?: AreaNode[] | null
}
