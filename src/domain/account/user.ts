import type { StoredHistory } from './medicalHistory'
import { getAge } from '@/utils/DateUtils'
import { knownNumber } from '@/utils/numbers'

/** "1" man, "2" woman. */
export type Sex = '1' | '2'

/** The back end sends 1 as a number or as a text. */
export const isMale = (sex: unknown) => Number(sex) === 1

export const SEX_OPTIONS: { value: Sex, label: string }[] = [{ value: '1', label: '男' }, { value: '2', label: '女' }]

export const WATCH_TYPE = { NONE: -1, BLUETOOTH: 0, FOUR_G: 1 } as const
export type WatchType = typeof WATCH_TYPE[keyof typeof WATCH_TYPE]
/** A `watchType` of 0 is a watch, and a missing one is none. */
export const hasWatch = ({ watchType }: { watchType?: unknown }) => (knownNumber(watchType) ?? WATCH_TYPE.NONE) !== WATCH_TYPE.NONE
/** What the profile says of the watch once that is unbound. */
export const NO_WATCH = { watchType: WATCH_TYPE.NONE, deviceType: null, bluetooth: null, deviceId: null, imei: null, watchName: null }

export interface UserProfile extends Partial<StoredHistory> {
  id: number
  phone: string
  name: string
  sex: Sex
  age: number
  birthday: string
  /** 1 lunar, 2 solar. Only the registration form counts the other way round. */
  birthdayType: number
  height: number | null
  weight: number | null
  avatarUrl: string
  idCard?: string
  userCode: string
  /** The id of the user's butler. */
  userId: number
  abbr?: string
  actTime?: string
  watchType: WatchType
  /** The watch's model code, such as "T1". */
  deviceType: string | null
  /** The watch's Bluetooth device id. */
  bluetooth: string | null
  /** The watch's serial number. */
  deviceId: string | null
  imei: string | null
  watchName: string | null
  bodyFatMac: string | null
  /** The names of the illnesses of `historyId`, joined by ",". */
  historyName?: string
  /** The emergency contact's name, and what he is to the user. */
  urgent?: string | null
  urgentRelation?: string | null
  /** Of the first and the second emergency contact. */
  urgentPhone?: string | null
  urgentPhone1?: string | null
  province?: string
  city?: string
  district?: string
  provinceCode?: number | string
  cityCode?: number | string
  districtCode?: number | string
  /** The address within the district. */
  area?: string
  /** Only the health archive asks for these. The waist is in centimetres. */
  nation?: string | null
  waistline?: number | null
  hobby?: string | null
  religion?: string | null
  /** 0 until the user has done today's daily sign-in. */
  sign: number
  demonstrate?: number
}

/** The fields that are to change. Forms send height and weight as texts. */
export type ProfileUpdate = Partial<Omit<UserProfile, 'height' | 'weight' | 'waistline'> & Record<'height' | 'weight' | 'waistline', number | string | null>> & { openId?: string }

/** The profile once the back end has taken `saved`. Forms hold their figures as texts, the profile as numbers. */
export function updatedProfile(profile: UserProfile, saved: ProfileUpdate): UserProfile {
  const figures = (['height', 'weight', 'waistline'] as const).filter(name => name in saved).map(name => [name, Number(saved[name]) || null])
  return { ...profile, ...saved, ...Object.fromEntries(figures), ...saved.birthday && { age: getAge(saved.birthday) } }
}

export interface LoginAnswer {
  authorization: string
  authId: string
  tokenId?: string
  /** The butler's id. The user's own is `userInfo.id`. */
  userId: number
  /** After a one-tap login with a number that has no account, only `phone` is there. */
  userInfo: UserProfile
}

export interface UserSettings {
  user: UserProfile
  demonstrate?: number
  signRecodeCount?: number
}

/** The record of whoever is signed in: the login answer at first, the settings once a tab has loaded them. */
export type UserInfoBean = UserSettings & Partial<LoginAnswer & Pick<UserProfile, 'height'>>

/** The user's feature switches: 1 is on. */
export interface UserConfigAndLimit {
  storeStatus: number
  isOpenOneCardSolution: number
  jfStatus: number
  jfRuleStatus: number
  aiButler: number
  showBed: number
  healthPlan: number
  assessmentReport: number
  weightManagemenStatus: number
  /** "2" is an external shop: the mini-programme `appId` at the page `url`. */
  type: string
  url?: string
  appId?: string
}

/** What the user's organisation wants on the start page: an advert, or its logo and greeting. */
export interface WelcomeInfo {
  adImgUrl?: string | null
  logUrl?: string | null
  welcomeWords?: string | null
}

/** The invitation that the app was opened with. */
export interface InviteInfo {
  /** An organisation's invitation code of six characters. */
  authCode: string
  invitePhone: string
  /** 1 a person's phone, 2 the phone of a special invitation, 3 an organisation's code. */
  inviteType: number
  inviteUserId: string
  /** What the user was invited to, such as "ACTIVITY". */
  bizType: string
  bizId: string
}

export function inviteInfoOf({ authCode = '', invitePhone = '', inviteType, inviteUserId = '', bizType = '', bizId = '' }: Partial<InviteInfo>): InviteInfo {
  return { authCode, invitePhone, inviteType: inviteType || 1, inviteUserId, bizType, bizId }
}

/** A store that an invitation lets a new user choose. */
export interface InviteStoreEntry {
  id: number
  name: string
  /** The organisation that the store belongs to. */
  parentOrgName: string
}

export interface RegisterForm extends Partial<Pick<InviteInfo, 'authCode' | 'invitePhone' | 'inviteType'>> {
  phone: string
  name: string
  /** Code and password stay empty when a one-tap login has vouched for the number. */
  code?: string
  password?: string
  sex: Sex
  /** "1" solar, "2" lunar: the other way round than in the profile. */
  birthdayType: '1' | '2'
  birthday: string
  /** The store that the user belongs to. */
  organizationsId?: number | ''
}

export const hasEmergencyContact = (user?: Partial<UserProfile>) => !!(user?.urgentPhone || user?.urgentPhone1)
