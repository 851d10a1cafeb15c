/*
 * Stores the self-checks and turns one into a result. A check keeps only the names of its
 * symptoms; checkResult groups them by question, compares them with the owner's previous check and
 * counts the signs for each direction. Symptom texts are the link between SYMPTOMS, DIRECTIONS and
 * stored checks, so a renamed one must change in both lists and no longer matches checks stored
 * under the old text.
 */
import type { Person } from '../data/people'
import type { SelfCheckRecord, SelfCheckResult } from '@/domain/assessments/selfCheck'
import dayjs from 'dayjs'
import { FATHER, MOTHER } from '../data/cast'
import { personById, profileOf } from '../data/people'
import { randomFor } from '../data/random'
import { timeText } from '../records/recordAnswer'
import { nextId, table } from '../state'

/** The tabs of a result, each a question of the self-check. */
export const SYMPTOMS: Record<string, readonly string[]> = {
  症状: ['头晕头痛', '胸闷心慌', '视物模糊', '手脚发麻', '腹胀反酸', '便秘', '关节酸痛', '容易疲劳', '口干口渴'],
  睡眠情绪: ['入睡困难', '夜里常醒', '醒后仍觉疲乏', '情绪低落', '容易着急'],
  生活习惯: ['口味偏咸', '很少运动', '久坐不动', '喝水偏少', '晚饭吃得过饱'],
}

/** What to work on, and the signs that speak for it. */
const DIRECTIONS: Record<string, readonly string[]> = {
  养护心脑: ['头晕头痛', '胸闷心慌', '手脚发麻', '口味偏咸'],
  调理脾胃: ['腹胀反酸', '便秘', '晚饭吃得过饱', '喝水偏少'],
  安神助眠: ['入睡困难', '夜里常醒', '醒后仍觉疲乏'],
  舒缓情绪: ['情绪低落', '容易着急'],
  增强体力: ['关节酸痛', '容易疲劳', '很少运动', '久坐不动'],
}

interface SelfCheck {
  id: number
  /** Null when a visitor has taken it. */
  userId: number | null
  sex: '1' | '2'
  /**
   * Milliseconds, turned into text only when a record is listed.
   */
  time: number
  /**
   * Texts from SYMPTOMS, not places.
   */
  symptoms: string[]
}

const everySymptom = Object.values(SYMPTOMS).flat()

/** By a visitor who has not signed in yet. */
export const OWNERLESS_CHECK = 900

/**
 * Leaves out the id, which the table below assigns by position.
 */
function past(userId: number, daysAgo: number): Omit<SelfCheck, 'id'> {
  const chance = randomFor(userId, 'self-check', daysAgo)
  return { userId, sex: userId === FATHER ? '1' : '2', time: dayjs().subtract(daysAgo, 'day').hour(9).valueOf(), symptoms: everySymptom.filter(() => chance.chance(0.3)) }
}

/**
 * The father's checks run from 380 to 20 days ago in steps of 30 and get the ids 1 to 13, the
 * mother's gets 14. The ownerless one is added after the numbering, so it keeps its fixed id.
 */
const checks = table((): SelfCheck[] => [
  ...Array.from({ length: 13 }, (_, turn) => past(FATHER, 380 - turn * 30)),
  past(MOTHER, 25),
].map((check, index) => ({ id: index + 1, ...check })).concat({ id: OWNERLESS_CHECK, userId: null, sex: '1', time: dayjs().subtract(1, 'hour').valueOf(), symptoms: ['头晕头痛', '容易疲劳', '夜里常醒', '口味偏咸', '久坐不动'] }))

/**
 * Returns the stored object itself, so the route that assigns an owner changes the table.
 */
export const findCheck = (id: unknown) => checks.find(check => check.id === Number(id))

/** Newest first. */
export const checksOf = (person: Person) => checks.filter(({ userId }) => userId === person.id).sort((a, b) => b.time - a.time || b.id - a.id)

/**
 * The caller gets the stored check, whose new id the page needs to open the result.
 */
export function addCheck(userId: number | null, sex: '1' | '2', symptoms: string[]) {
  const check = { id: nextId(checks), userId, sex, time: Date.now(), symptoms }
  checks.push(check)
  return check
}

/**
 * Looks the check up by identity, so it must be the object from findCheck and not a copy.
 */
export const deleteCheck = (check: SelfCheck) => void checks.splice(checks.indexOf(check), 1)

export const checkRecord = ({ id, symptoms, time }: SelfCheck): SelfCheckRecord => ({ id, symptomCount: symptoms.length, createTime: timeText(time) })

export function checkResult(check: SelfCheck): SelfCheckResult {
  const owner = check.userId ? personById(check.userId) : undefined
  const checksOfOwner = owner ? checksOf(owner) : []
  // The list is newest first, so the next entry is the check before this one. The oldest check has
  // none, and a visitor's finds nothing in the empty list.
  const before = checksOfOwner[checksOfOwner.indexOf(check) + 1]
  // With no earlier check, all the present symptoms count as added.
  const [now, then] = [check.symptoms, before?.symptoms ?? []]
  const named = (names: string[]) => names.map(name => ({ name }))
  // A visitor has no profile, so the result falls back to the sex given in the check and leaves
  // the other fields null.
  const profile = owner && profileOf(owner)
  return {
    userInfo: { userId: check.userId, avatarUrl: profile?.avatarUrl ?? null, sex: profile?.sex ?? check.sex, userName: profile?.name ?? null, age: profile?.age ?? null, height: profile?.height ?? null, weight: profile?.weight ?? null },
    typeList: Object.entries(SYMPTOMS).map(([name, all]) => ({
      name,
      count: all.filter(symptom => now.includes(symptom)).length,
      addList: named(all.filter(symptom => now.includes(symptom) && !then.includes(symptom))),
      hasList: named(all.filter(symptom => now.includes(symptom) && then.includes(symptom))),
      delList: named(all.filter(symptom => !now.includes(symptom) && then.includes(symptom))),
    })),
    symptomList: Object.entries(DIRECTIONS).map(([name, signs]) => {
      // The ownerless sample has 头晕头痛 and 口味偏咸, so 养护心脑 shows 2 of 4.
      const optionList = signs.filter(sign => now.includes(sign))
      return { name, count: optionList.length, allCount: signs.length, optionList }
    }),
  }
}
