/*
 * Keeps the organisations with their stores, and for each registered person the store and the
 * inviter. A person's organisation is never stored but found through the store, so moving someone
 * means changing `storeId` alone. The first registrations are dated back from the present day, and
 * new ones get the current time.
 */
import dayjs from 'dayjs'
import { DAUGHTER, FATHER, MOTHER, UNCLE } from '../data/people'
import { table } from '../state'

interface Organization {
  id: number
  name: string
  /**
   * Has to be in capitals, because `organizationByCode` raises only what the user typed: "yh8801"
   * finds YH8801.
   */
  authCode: string
  stores: { id: number, name: string }[]
}

/** How a person came to Kestova, and where he belongs now. */
export interface Registration {
  personId: number
  /** "2026-03-09 14:05:00" */
  registeredAt: string
  /** The store decides the organisation. Without one the person belongs to none. */
  storeId?: number
  inviterId?: number
}

export const organizations: Organization[] = [
  { id: 1, name: '杭州颐和健康管理中心', authCode: 'YH8801', stores: [{ id: 11, name: '西湖文三路店' }, { id: 12, name: '拱墅运河店' }, { id: 13, name: '滨江江南大道店' }] },
  { id: 2, name: '松鹤健康管理中心', authCode: 'SH6602', stores: [{ id: 21, name: '上城湖滨店' }, { id: 22, name: '余杭良渚店' }] },
]

/**
 * Runs from the year down to the second, so comparing two times as text gives their order. The
 * invite records are sorted and filtered that way.
 */
export const TIME_PATTERN = 'YYYY-MM-DD HH:mm:ss'
export const daysAgo = (days: number, time: string) => `${dayjs().subtract(days, 'day').format('YYYY-MM-DD')} ${time}`

export const registrations = table<Registration>(() => [
  { personId: FATHER, registeredAt: daysAgo(430, '09:42:17'), storeId: 11 },
  { personId: MOTHER, registeredAt: daysAgo(415, '15:08:51'), storeId: 11, inviterId: FATHER },
  { personId: DAUGHTER, registeredAt: daysAgo(260, '20:31:06'), storeId: 13, inviterId: FATHER },
  { personId: UNCLE, registeredAt: daysAgo(12, '10:15:33'), inviterId: FATHER },
])

export const organizationByCode = (authCode: string) => organizations.find(organization => organization.authCode === authCode.toUpperCase())
export const registrationOf = (personId: number) => registrations.find(registration => registration.personId === personId)

export function organizationOf(personId: number) {
  const storeId = registrationOf(personId)?.storeId
  // Store 13 leads to organisation 1, so a store's id may occur in one organisation only. A
  // missing `storeId` equals no store's id and gives undefined.
  return organizations.find(organization => organization.stores.some(store => store.id === storeId))
}

export function keepRegistration(registration: Omit<Registration, 'registeredAt'>) {
  registrations.push({ ...registration, registeredAt: dayjs().format(TIME_PATTERN) })
}

/** Moves a person to the organisation's first store. */
export function joinOrganization(personId: number, { stores: [{ id: storeId }] }: Organization) {
  // An existing row is changed in place, which keeps its time and inviter. Someone without a row
  // gets one dated now.
  const registration = registrationOf(personId)
  if (registration)
    registration.storeId = storeId
  else
    keepRegistration({ personId, storeId })
}
