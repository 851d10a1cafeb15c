/*
 * Remembers which health cards a person has chosen and in what order, and splits the full set into
 * chosen and remaining ones. A save adds a new choice and leaves earlier ones in place, and
 * chosenCardsOf goes by the last. Choices hold only card types, so the names are looked up in
 * cards at each reading.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { HealthManageCard, HealthManageCards } from '@/domain/clockIn/clockIn'
import { RecordType } from '@/domain/vitals/metricCodes'
import { DAUGHTER } from '../data/people'
import { refuse } from '../endpoint'
import { table } from '../state'
import { customKinds } from './customKinds'

/** In the order of someone who has not chosen yet. */
const cards: HealthManageCard[] = [
  { cardType: RecordType.BloodPressure, cardName: '血压' },
  { cardType: RecordType.Glucose, cardName: '血糖' },
  { cardType: RecordType.Weight, cardName: '体重' },
  { cardType: RecordType.UricAcid, cardName: '尿酸' },
  { cardType: RecordType.BloodFat, cardName: '血脂' },
  { cardType: RecordType.HeartRate, cardName: '心率' },
  { cardType: RecordType.Temperature, cardName: '体温' },
  { cardType: RecordType.BloodOxygen, cardName: '血氧' },
  { cardType: RecordType.Respiration, cardName: '呼吸率' },
  { cardType: RecordType.Diet, cardName: '饮食' },
  { cardType: RecordType.Exercise, cardName: '运动' },
  { cardType: RecordType.Sleep, cardName: '睡眠' },
  { cardType: RecordType.Water, cardName: '饮水' },
  { cardType: RecordType.Nutrients, cardName: '营养素' },
  { cardType: RecordType.BowelMovement, cardName: '排便' },
  { cardType: RecordType.BowelCleansing, cardName: '清肠' },
  ...customKinds.map(({ dataType, name }) => ({ cardType: dataType, cardName: name })),
]

/**
 * These four start among the daughter's other cards until she saves a choice of her own. The wider
 * type number[] lets includes take the type of any card.
 */
const LEFT_TO_THE_DAUGHTER: number[] = [RecordType.UricAcid, RecordType.BloodFat, RecordType.Temperature, RecordType.Respiration]

/** Every saved choice; a person's last one holds. */
const choices = table(() => [{ personId: DAUGHTER, types: cards.map(card => card.cardType).filter(type => !LEFT_TO_THE_DAUGHTER.includes(type)) }])

/**
 * Without a choice this returns the shared list itself, so callers must not change the result.
 */
export function chosenCardsOf(person: Person) {
  const choice = choices.filter(({ personId }) => personId === person.id).at(-1)
  // Going through the chosen types, not through the cards, keeps the person's order. A type that
  // no card has is silently dropped.
  return choice ? choice.types.flatMap(type => cards.filter(card => card.cardType === type)) : cards
}

export const clockInCards: Routes = {
  'GET customer/healthData/getUserHealthCardByParam': ({ user }): HealthManageCards => {
    const myList = chosenCardsOf(user)
    // Compares by identity, which works because myList holds the very objects of cards.
    return { myList, otherList: cards.filter(card => !myList.includes(card)) }
  },

  'POST customer/healthData/saveUserHealthCard': ({ user, body }) => {
    // An empty list is refused, so a saved choice has at least one entry. Of each card sent only
    // its type is kept.
    const chosen: HealthManageCard[] = Array.isArray(body) && body.length ? body : refuse('参数错误')
    choices.push({ personId: user.id, types: chosen.map(card => card.cardType) })
  },
}
