export interface OrganizationInfo {
  name: string | null
  /** Null or empty when the user belongs to no organisation. */
  authCode: string | null
}

/** Someone who registered through the user's invitation. */
export interface InviteRecord {
  name: string
  sex: string | null
  age: number | null
  phone: string | null
  createTime: string | null
  /** When he first bound a device. */
  actTime: string | null
  deviceId: string | null
}

/** 1 and 3 by registration time, 2 and 4 by activation time. The back end decides the direction of each. */
export type InviteOrderSort = 1 | 2 | 3 | 4

export interface InviteRecordQuery {
  id?: number
  pageNum: number
  pageSize: number
  orderSort: InviteOrderSort
  /** "2026" and "03"; both empty for all months. */
  year: string
  month: string
}
