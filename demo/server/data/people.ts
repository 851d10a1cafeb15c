/*
 * Holds the demo's people and turns a stored person into what the app receives: a profile, feature
 * switches and a login answer. The four who are there from the start are built by laying their own
 * facts over the defaults of `newPerson`. Lookups by id, phone or session all search the one
 * `people` table. A session is not stored as a token but recomputed from the person's id and
 * session number and compared with what the request brought.
 */
import type { LoginAnswer, UserConfigAndLimit, UserProfile } from '@/domain/account/user'
import { createHash } from 'node:crypto'
import dayjs from 'dayjs'
import { picture } from '../pictures/address'
import { table } from '../state'
import { bindingOf, DAUGHTER, FATHER, FATHERS_SCALE, FATHERS_WATCH, fourGBindingOf, HEIGHTS, MOTHER, MOTHERS_WATCH, UNCLE } from './cast'
import { historyNameOf } from './illnesses'

/**
 * The omitted fields are worked out in `profileOf` each time, so that no stored age or illness
 * names can go stale.
 */
export interface Person extends Omit<UserProfile, 'age' | 'sign' | 'historyName'> {
  /** The last one, in milliseconds. The profile's `sign` follows from it, and so starts anew each day. */
  dailySignInAt: number
  passwordDigest: string
  /** Part of the token: raising it ends the person's sessions. */
  session: number
  /** Where the person's feature switches differ from everyone's. */
  switches: Partial<UserConfigAndLimit>
}

export const PASSWORD = 'kestova1'
export const SMS_CODE = '246810'
/**
 * A profile keeps this in `userId`; the person's own number is `id`.
 */
export const BUTLER_ID = 501
/** Whoever registers has yet to be given one. */
const NO_BUTLER = 0

export { DAUGHTER, FATHER, MOTHER, UNCLE }

/**
 * The four extra months keep the age off a birthday: someone born 68 years ago here is 68 at the
 * start and turns 69 only some eight months later.
 */
const bornYearsAgo = (years: number) => dayjs().subtract(years, 'year').subtract(4, 'month').format('YYYY-MM-DD')

/** A person without a watch, as registration makes one. */
export function newPerson(facts: Pick<Person, 'id' | 'phone' | 'name' | 'sex' | 'birthday'> & Partial<Person>): Person {
  // `facts` comes last so that it wins over every default. A key passed as undefined would also
  // overwrite its default.
  return {
    birthdayType: 2,
    height: null,
    weight: null,
    avatarUrl: picture('avatar', facts.sex === '1' ? 'man-light' : 'woman-light'),
    userCode: `K${facts.id}`,
    abbr: facts.name,
    userId: NO_BUTLER,
    watchType: -1,
    deviceType: null,
    bluetooth: null,
    deviceId: null,
    imei: null,
    watchName: null,
    bodyFatMac: null,
    province: '浙江省',
    city: '杭州市',
    district: '西湖区',
    provinceCode: 330000,
    cityCode: 330100,
    districtCode: 330106,
    area: '',
    dailySignInAt: 0,
    passwordDigest: createHash('md5').update(PASSWORD).digest('hex'),
    session: 1,
    switches: {},
    ...facts,
  }
}

const PARENTS_HOME = '文三路128号3幢201室'

/**
 * `profileOf` turns the ids in `historyId` into names, so '147,154' reads 高血压,高尿酸血症.
 */
const fathersRecord = {
  area: PARENTS_HOME,
  nation: '汉族',
  waistline: 88,
  hobby: '下象棋、养花',
  religion: '无',
  historyId: '147,154',
  diseaseList: [{ name: '阑尾切除术', time: '2015-09-14', type: 1, userId: FATHER }],
  urgent: '陈晓雯',
  urgentPhone: '13800000003',
  urgentRelation: '女儿',
}

const mothersRecord = {
  area: PARENTS_HOME,
  historyId: '155',
  diseaseList: [{ name: '左腕骨折', time: '2021-01-08', type: 2, userId: MOTHER }],
  urgent: '陈建国',
  urgentPhone: '13800000001',
  urgentRelation: '配偶',
}

const unclesRecord = {
  area: '青竹新村6幢502室',
  urgent: '陈建国',
  urgentPhone: '13800000001',
  urgentRelation: '兄弟',
}

/**
 * Later spreads replace earlier fields, so a binding must come after what it overrides, here the
 * null watch fields from `newPerson`. The father's watch is thus named T1-3B21 and the uncle's
 * ZE12-1004, while the daughter, with no binding, keeps watchType -1.
 */
export const people = table(() => [
  newPerson({ id: FATHER, userId: BUTLER_ID, phone: '13800000001', name: '陈建国', sex: '1', birthday: bornYearsAgo(68), height: HEIGHTS[FATHER], weight: 74.5, avatarUrl: picture('avatar', 'old-man-light'), bodyFatMac: FATHERS_SCALE.mac, ...fathersRecord, ...bindingOf(FATHERS_WATCH) }),
  newPerson({ id: MOTHER, userId: BUTLER_ID, phone: '13800000002', name: '林秀英', sex: '2', birthday: bornYearsAgo(66), height: HEIGHTS[MOTHER], weight: 58.2, avatarUrl: picture('avatar', 'old-woman-light'), ...mothersRecord, ...bindingOf(MOTHERS_WATCH), switches: { jfRuleStatus: 0 } }),
  newPerson({ id: DAUGHTER, userId: BUTLER_ID, phone: '13800000003', name: '陈晓雯', sex: '2', birthday: bornYearsAgo(39), height: HEIGHTS[DAUGHTER], weight: 55.6, switches: { storeStatus: 0 } }),
  newPerson({ id: UNCLE, userId: BUTLER_ID, phone: '13800000004', name: '陈建华', sex: '1', birthday: bornYearsAgo(64), height: HEIGHTS[UNCLE], weight: 69, avatarUrl: picture('avatar', 'man-white-hair-light'), ...unclesRecord, ...fourGBindingOf('ZE12', UNCLE) }),
])

/**
 * For ids known to exist: an unknown one gives undefined, though the type doesn't say so.
 * `personByPhone` leaves that case to its caller.
 */
export const personById = (id: number) => people.find(person => person.id === id)!
export const personByPhone = (phone: string) => people.find(person => person.phone === phone)

/** What the app may know of a person. */
export function profileOf({ passwordDigest, session, switches, dailySignInAt, ...profile }: Person): UserProfile {
  // The fields taken out in the parameter list stay on the server; a new internal field of
  // `Person` must be added there, or it goes out with the profile. `sign` is 1 only if the last
  // sign-in fell on today's date by the server's clock.
  return { ...profile, historyName: historyNameOf(profile.historyId), age: dayjs().diff(profile.birthday, 'year'), sign: Number(dayjs().isSame(dailySignInAt, 'day')) }
}

export function switchesOf(person: Person): UserConfigAndLimit {
  return {
    storeStatus: 1,
    isOpenOneCardSolution: 1,
    jfStatus: 1,
    jfRuleStatus: 1,
    aiButler: 1,
    showBed: 1,
    healthPlan: 1,
    assessmentReport: 1,
    weightManagemenStatus: 1,
    type: '1',
    ...person.switches,
  }
}

// Tokens are worked out rather than drawn, so that a browser stays signed in when the server restarts.
export function loginAnswerOf(person: Person): LoginAnswer {
  // This part stays the same across sessions. Only `authorization` carries the session number, so
  // raising it from 1 to 2 makes the old token match no one.
  const authId = `demo-auth-${person.id}`
  return { authorization: `demo-token-${person.id}-${person.session}`, authId, tokenId: authId, userId: person.userId, userInfo: profileOf(person) }
}

export function personOfSession(token?: string, authId?: string) {
  return people.find((person) => {
    const session = loginAnswerOf(person)
    // Both parts must match. Either one missing finds nobody, as undefined never equals a string.
    return session.authorization === token && session.authId === authId
  })
}
