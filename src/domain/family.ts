/** 0 waiting, 1 accepted, 2 refused. */
export type ApplicationStatus = 0 | 1 | 2

export interface FamilyApplication {
  id: number
  name: string
  avatarUrl: string
  /** 1 when the signed-in user made the application. */
  isMy: number
  status: ApplicationStatus
}

/**
 * The status is the index into both lists, so their order must stay 0, 1, 2.
 */
const asked = ['已申请', '对方已同意', '对方已拒绝']
const wasAsked = ['', '已同意', '已拒绝']

/**
 * For the user's own application an unknown status reads as refused; for a received one it gives
 * an empty text, as waiting does.
 */
export function applicationStatusText({ isMy, status }: FamilyApplication) {
  return isMy === 1 ? asked[status] ?? asked[2] : wasAsked[status] ?? ''
}

export function awaitsMyAnswer({ isMy, status }: FamilyApplication) {
  return isMy !== 1 && status === 0
}
