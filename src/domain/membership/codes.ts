/** The services that a code opens, by the `codeType` of the back end. */
export const SERVICE_CODE = { TONGUE: 3, SCREENING: 5, CONSULTATION_CARD: 6, HEALTH_CARD: 8 } as const

/** 2 means exchanged as well. */
export const CODE_STATE = { USABLE: 0, EXCHANGED: 1, EXPIRED: 4, CLOSED: 8 } as const

/** A code for one use of a service, or for an article at a store. */
export interface ServiceCode {
  code: string
  /** See `CODE_STATE`. */
  state: number
  /** The end of its validity; it has none without. */
  effectiveTime?: string | null
  /** When it was exchanged. */
  atime?: string | null
  name?: string | null
}
