import type { WatchType } from '@/domain/account/user'

/** The relations in the picker's order. A relation's code is its place here. */
export const FAMILY_RELATIONS = ['父亲', '母亲', '爷爷', '奶奶', '外公', '外婆', '配偶', '儿子', '女儿', '兄弟', '姐妹', '亲属', '朋友', '其他'] as const

export interface FamilyMember {
  /** The link's id. The member's own is `userJointId`. */
  id: number
  userJointId: number
  /** What the user calls the member. */
  fCall: string
  name: string
  avatarUrl: string
  /** The code of one of the `FAMILY_RELATIONS`. */
  type: number
  sex: string
  deviceId: string | null
}

/** A member's watch and profile. */
export interface FamilyMemberInfo {
  /** Here the back end writes it with a small c. */
  fcall: string
  /** The relation, ready to be shown. */
  type: string | number
  name: string
  watchType: WatchType | '' | null
  deviceType: string | null
  watchName: string | null
  deviceId: string | null
  /** Whether the watch is being worn, as a text. */
  adornState: string | null
  avatarUrl: string
  sex: string
  height: number | null
  weight: number | null
  age: number | null
  area?: string | null
  /** The medical history. */
  historyName?: string | null
  /** The emergency contact's name. */
  urgent?: string | null
  urgentPhone?: string | null
  urgentRelation?: string | null
}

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

const asked = ['已申请', '对方已同意', '对方已拒绝']
const wasAsked = ['', '已同意', '已拒绝']

export function applicationStatusText({ isMy, status }: FamilyApplication) {
  return isMy === 1 ? asked[status] ?? asked[2] : wasAsked[status] ?? ''
}

export function awaitsMyAnswer({ isMy, status }: FamilyApplication) {
  return isMy !== 1 && status === 0
}
