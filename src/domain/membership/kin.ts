import { shorten } from '@/utils/shorten'

/** "本人" is the user himself. */
export const RELATIONS = ['本人', '子女', '配偶', '父母'] as const
export type Relation = typeof RELATIONS[number]
export const SELF: Relation = '本人'

/** For whom rights or a service card are ordered. */
export interface HolderFacts {
  realName: string
  phone: string
  idCard: string
  /** The names of the region's levels. */
  province: string
  city: string
  district: string
  /** The address within the region. */
  area: string
}

export interface PersonFacts extends HolderFacts {
  relation: string
}

/** Someone whom the account has registered. */
export interface KinshipRecord extends PersonFacts {
  id: number
  /** 1 man, else woman. */
  sex: number
  age: number
  status: number
  /** 0 without rights. */
  hasEquity: number
}

/** A person to choose in the rights hub. */
export interface KinTab {
  /** Cut to fit the tab; the whole name is `realNameStr`. */
  realName: string
  realNameStr: string
  /** 0 for a user who has not registered himself. */
  id: number
  idCard: string
  age: number
  relation: string
  record?: KinshipRecord
}

/** An application for aid. It has one address more than a person, and that stays empty. */
export interface MutualAidApplication extends PersonFacts {
  thingHappened: string
  cooperationReason: string
  amount: string
  fileList: { imageUrl: string, name: string, remark?: string, fileType: 1 | 2 }[]
}

export const emptyPerson = (): PersonFacts => ({ realName: '', relation: SELF, phone: '', idCard: '', province: '', city: '', district: '', area: '' })

/** The person in any record that has such fields. What the record leaves empty comes from `otherwise`. */
export function personFrom(record: { [Field in keyof PersonFacts]?: string | null }, otherwise: Partial<PersonFacts> = {}): PersonFacts {
  const person = { ...emptyPerson(), ...otherwise }
  for (const field of Object.keys(person) as (keyof PersonFacts)[])
    person[field] = record[field] || person[field]
  return person
}

interface PersonTexts {
  relation?: string
  phone?: string
  region?: string
  /** Given where the number must have all its 18 characters. */
  shortIdCard?: string
}

/** What to tell the user about the first field that he left empty. A field that the record lacks isn't asked for. */
export function personProblem(person: Partial<PersonFacts>, { relation = '请选择关系', phone = '请输入手机号码', region = '请选择地区', shortIdCard }: PersonTexts = {}) {
  const { idCard, province, city, district } = person
  const checks: [isWrong: boolean, text: string][] = [
    [person.realName === '', '请输入姓名'],
    [person.relation === '', relation],
    [person.phone === '', phone],
    [idCard === '', '请输入身份证号'],
    [!!shortIdCard && idCard?.length !== 18, shortIdCard ?? ''],
    [province === '' && !city && !district, region],
    [person.area === '', '请输入详细地址'],
  ]
  return checks.find(([isWrong]) => isWrong)?.[1] ?? ''
}

const TAB_CHARACTERS = 4

/** The user comes first, registered or not. */
export function kinTabs(records: KinshipRecord[], ownName: string): KinTab[] {
  const tabs = records.map((record): KinTab => {
    const { id, idCard, age, relation, realName } = record
    return { realName: relation === SELF ? SELF : shorten(realName, TAB_CHARACTERS), realNameStr: realName, id, idCard, age, relation, record }
  })
  const own = tabs.filter(({ relation }) => relation === SELF)
  const others = tabs.filter(({ relation }) => relation !== SELF)
  return [...own.length ? own : [{ realName: SELF, realNameStr: ownName, id: 0, idCard: '', age: 0, relation: SELF }], ...others]
}
