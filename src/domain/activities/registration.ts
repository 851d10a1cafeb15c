import type { ActivityComponent } from './storeActivity'

/** Whatever is neither pending nor used is expired. */
export const RegistrationStatus = { pending: 0, used: 1, expired: 2 } as const

/** One of the user's registrations for store activities. */
export interface ActivityRegistration {
  id: number
  status: number
  /** 1 when the store has written it off. */
  hasRedeemed: number
  redeemTime?: string | null
  activityName: string
  orgName: string
  orgAddr: string
  startTime: string
  endTime: string
  componentList?: ActivityComponent[] | null
}

export type RegistrationDetail = Pick<ActivityRegistration, 'status' | 'activityName' | 'startTime' | 'endTime' | 'orgName' | 'orgAddr'>

/** What the store scans to write a registration off. */
export const participationCode = (registrationId: number) => `MKT:${registrationId}`
