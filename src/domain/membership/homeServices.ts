/** A code for one visit of a service at home. */
export interface SorelServiceCode {
  code: string
  /** 0 not yet used, 1 used, else closed. */
  state: number
  atime?: string | null
  /** Without one it is valid for good. */
  effectiveTime?: string | null
}

export interface SorelButler {
  id: number
  avatar?: string | null
  gender?: number | string | null
  realname: string
  intro?: string | null
  experience?: string | null
  homeAddr?: string | null
  mobilePhone: string
}

/** A service that a butler brings into the home, a number of times. */
export interface SorelServiceOrder {
  orderId: number
  orderNumber: string
  /** See `HOME_SERVICE_STATUS`; any other value is finished. */
  status: number
  /** While it awaits its butler: 0 none is chosen, 1 the chosen one awaits the user's confirmation. */
  confirmedStatus: number
  prodName: string
  groupNames?: string | null
  useCodeCount: number
  codeCount: number
  area?: string | null
  codeList?: SorelServiceCode[] | null
  sysUser?: SorelButler | null
}

export const HOME_SERVICE_STATUS = { IN_PROGRESS: 1, AWAITING_BUTLER: 2, FINISHED: 3 } as const

const STATUS_TEXTS: Record<number, string> = { [HOME_SERVICE_STATUS.IN_PROGRESS]: '进行中', [HOME_SERVICE_STATUS.AWAITING_BUTLER]: '待分配' }

export const homeServiceStatusText = (status: number) => STATUS_TEXTS[status] ?? '已完成'
