/*
 * Holds the people whom each account has registered and tells which identity-card numbers an
 * account may act for. Input goes through personIn, which trims it and puts the number in upper
 * case, before it is stored; the comparisons of numbers with === rely on that. Lookups start from
 * kinOf, so the row of another account counts as not existing.
 */
import type { PersonFacts } from '@/domain/membership/kin'
import type { Person } from '~demo/server/data/people'
import { SELF } from '@/domain/membership/kin'
import { DAUGHTER, FATHER } from '~demo/server/data/people'
import { refuse } from '~demo/server/endpoint'
import { nextId, table } from '~demo/server/state'
import { child, daughter, father, idCardOf, mother } from './idCards'

/** Someone whom an account has registered, the user himself included. */
interface Kin extends PersonFacts {
  id: number
  accountId: number
}

const HOME = { province: '浙江省', city: '杭州市', district: '西湖区' }
const PARENTS_HOME = { ...HOME, area: '文三路128号3幢201室' }
const DAUGHTERS_HOME = { province: '浙江省', city: '杭州市', district: '滨江区', area: '江南大道88号6幢1102室' }

function registered(accountId: number, relation: string, { realName, phone, idCard }: typeof father, home: typeof PARENTS_HOME) {
  return { accountId, relation, realName, phone, idCard, ...home }
}

/**
 * One person may stand under several accounts with different relations: the daughter is row 3 as
 * her father's child and row 4 as herself.
 */
export const kin = table<Kin>(() => [
  registered(FATHER, SELF, father, PARENTS_HOME),
  registered(FATHER, '配偶', mother, PARENTS_HOME),
  registered(FATHER, '子女', daughter, DAUGHTERS_HOME),
  registered(DAUGHTER, SELF, daughter, DAUGHTERS_HOME),
  registered(DAUGHTER, '子女', child, DAUGHTERS_HOME),
].map((row, index) => ({ id: index + 1, ...row })))

export const kinOf = (user: Person) => kin.filter(({ accountId }) => accountId === user.id)

const FIELDS = ['realName', 'relation', 'phone', 'idCard', 'province', 'city', 'district', 'area'] as const

export function personIn(params: Record<string, unknown>) {
  const person = Object.fromEntries(FIELDS.map(field => [field, String(params[field] ?? '').trim()])) as Record<typeof FIELDS[number], string>
  // Only these three are required; the relation and the address may stay ''.
  if (!person.realName || !person.phone || !person.idCard)
    refuse('请填写姓名、手机号和身份证号')
  return { ...person, idCard: person.idCard.toUpperCase() }
}

/** A number that the account already has updates that person. */
export function register(user: Person, person: PersonFacts) {
  // Looked for within this account only, so two accounts can each register the same number.
  const known = kinOf(user).find(({ idCard }) => idCard === person.idCard)
  if (known)
    Object.assign(known, person)
  else
    kin.push({ id: nextId(kin), accountId: user.id, ...person })
}

/**
 * The id may arrive as text, hence the conversion: '3' finds row 3, and 'abc' becomes NaN, which
 * equals no id.
 */
export const kinById = (user: Person, id: unknown) => kinOf(user).find(row => row.id === Number(id)) ?? refuse('该亲情信息不存在')

/** The numbers of the user and of those whom he has registered. */
export const numbersOf = (user: Person) => [...new Set([idCardOf(user), ...kinOf(user).map(({ idCard }) => idCard)].filter((idCard): idCard is string => !!idCard))]
