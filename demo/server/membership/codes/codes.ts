import type { ServiceCode } from '@/domain/membership/codes'
import type { RightsCountRow } from '@/domain/membership/membership'
import type { Person } from '~demo/server/data/people'
import dayjs from 'dayjs'
import { CODE_STATE, SERVICE_CODE } from '@/domain/membership/codes'
import { DAUGHTER, FATHER, FATHERS_HEALTH_CARD, MOTHER, PRINTED_CODES } from '~demo/server/data/cast'
import { randomFor } from '~demo/server/data/random'
import { refuse } from '~demo/server/endpoint'
import { table } from '~demo/server/state'

export interface Code extends ServiceCode {
  /** Null for one that was printed on a card: it belongs to whoever exchanges it first. */
  userId: number | null
  /** The kind of service, or the article's `goodsId`: the app asks for both by the same name. */
  codeType: number
}

/** What codes are exchanged for at a store. These ids never meet a kind of service. */
const STORE_GOODS: Record<number, string> = { 9001: '社区食堂营养早餐', 9002: '足部护理一次', 9003: '《四季养生食谱》', 9004: '管家上门服务', 9005: '上门足部护理' }
/** One visit of a service at home, and one of a service that is over. */
export const HOME_VISIT = 9004
export const PAST_HOME_VISIT = 9005

const { TONGUE, SCREENING, CONSULTATION_CARD, HEALTH_CARD } = SERVICE_CODE
const { USABLE, EXCHANGED, EXPIRED, CLOSED } = CODE_STATE
const ALSO_EXCHANGED = 2
const [URIC_ACID, BLOOD_FAT, GLUCOSE] = [1, 2, 7]

const LETTERS = [...'23456789ABCDEFGHJKLMNPQRSTUVWXYZ']

/** Twelve characters, as a card's password has. None can be taken for another. */
function codeText(...key: (string | number)[]) {
  const { pick } = randomFor('code', ...key)
  return Array.from({ length: 12 }, () => pick(LETTERS)).join('')
}

const dateIn = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD HH:mm:ss')

function row(userId: number | null, codeType: number, code: string, state: number, more: Partial<Code> = {}): Code {
  return { userId, codeType, code, state, name: STORE_GOODS[codeType] ?? null, effectiveTime: null, atime: null, ...more }
}

function times(state: number, index: number) {
  if (state === USABLE)
    return index % 2 ? {} : { effectiveTime: dateIn(90 + index) }
  return state === EXPIRED ? { effectiveTime: dateIn(-20 - index) } : state === CLOSED ? {} : { atime: dateIn(-12 - index * 9) }
}

function held(userId: number, codeType: number, states: number[]) {
  return states.map((state, index) => row(userId, codeType, codeText(userId, codeType, index), state, times(state, index)))
}

export const codes = table<Code>(() => [
  ...held(FATHER, TONGUE, [USABLE, USABLE, EXCHANGED, EXPIRED, CLOSED]),
  ...held(FATHER, GLUCOSE, [USABLE, EXCHANGED]),
  ...held(FATHER, SCREENING, [USABLE, ALSO_EXCHANGED]),
  ...held(FATHER, CONSULTATION_CARD, [USABLE]),
  ...held(FATHER, URIC_ACID, [USABLE, EXCHANGED]),
  row(FATHER, HEALTH_CARD, FATHERS_HEALTH_CARD, USABLE),
  ...held(FATHER, 9001, Array.from({ length: 50 }, (_, index) => index < 32 ? USABLE : index < 45 ? EXCHANGED : EXPIRED)),
  ...held(FATHER, 9002, [USABLE, EXCHANGED]),
  ...held(FATHER, HOME_VISIT, [USABLE, USABLE, USABLE, USABLE, EXCHANGED, EXCHANGED]),
  ...held(FATHER, PAST_HOME_VISIT, [EXCHANGED, EXCHANGED, CLOSED]),
  ...held(MOTHER, TONGUE, [USABLE, USABLE, USABLE, EXCHANGED]),
  ...held(MOTHER, BLOOD_FAT, [USABLE, EXCHANGED]),
  ...held(MOTHER, 9003, [USABLE]),
  ...held(DAUGHTER, TONGUE, [USABLE]),
  row(null, TONGUE, PRINTED_CODES.tongue, USABLE),
  row(null, SCREENING, PRINTED_CODES.screening, USABLE),
])

/** The app looks only at the first code of a kind, so the usable ones lead. */
export function codesOf(person: Person, codeType: number) {
  return codes.filter(code => code.userId === person.id && code.codeType === codeType).sort((a, b) => a.state - b.state)
}

function countsOf(person: Person): RightsCountRow[] {
  const kinds = new Set(codes.filter(code => code.userId === person.id).map(code => code.codeType))
  return [...kinds].map((codeType) => {
    const ofKind = codesOf(person, codeType)
    const name = STORE_GOODS[codeType]
    return { ...name ? { goodsId: codeType, name } : { codeType }, unUse: ofKind.filter(({ state }) => state === USABLE).length, total: ofKind.length }
  })
}

export function rightsOf(person: Person) {
  const rows = countsOf(person)
  const serviceProd = rows.filter(({ codeType }) => codeType)
  return { count: serviceProd.reduce((sum, { unUse }) => sum + unUse, 0), serviceProd, otherProd: rows.filter(({ goodsId }) => goodsId) }
}

/** For whatever sells or gives away a code. `codeType` is one of `SERVICE_CODE`. */
export function grantCode(person: Person, codeType: number, more: Pick<Partial<Code>, 'name' | 'effectiveTime'> = {}) {
  const code = row(person.id, codeType, codeText('granted', codes.length), USABLE, more)
  codes.push(code)
  return code
}

/** Whether an order's code was used, whoever has used it. */
export const isExchanged = (text?: string | null) => [EXCHANGED, ALSO_EXCHANGED].includes(codes.find(({ code }) => code === text)?.state ?? USABLE)

const REFUSALS: Record<number, string> = { [EXPIRED]: '该兑换码已过期', [CLOSED]: '该兑换码已关闭' }

/** Uses up a code for its service, or refuses it in words that say why. */
export function exchangeCode(person: Person, text: unknown, codeType: number) {
  const code = codes.find(({ code }) => code === String(text ?? '').trim().toUpperCase()) ?? refuse('兑换码不存在，请核对后再试')
  if (code.userId && code.userId !== person.id)
    refuse('该兑换码属于其他用户，仅限本人使用')
  if (code.codeType !== codeType)
    refuse('该兑换码不能兑换这项服务')
  if (code.state !== USABLE)
    refuse(REFUSALS[code.state] ?? '该兑换码已被兑换')
  Object.assign(code, { userId: person.id, state: EXCHANGED, atime: dateIn(0) })
  return code.code
}
