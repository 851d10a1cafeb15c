import type { Person } from '../data/people'
import { PlanType } from '@/domain/plans/plans'
import { FATHER, people } from '../data/people'
import { readingsOf } from '../data/readings'
import { DAY, dayOf, recordedDays, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { table } from '../state'

export interface StoredPlan {
  id: number
  personId: number
  proType: PlanType
  name: string
  /** In days. */
  length: number
  /** The calendar day on which it begins; null until the user opens it. */
  startDay: number | null
  /** In kg. */
  initWeight?: number
  targetWeight?: number
  /** The package that it came with. */
  packageId?: number
  /** Nobody sees a plan that was drawn up and never bought. */
  isBought: boolean
  /** Stands on the health tab, which has one of each kind. */
  isShown: boolean
}

type NewPlan = Omit<StoredPlan, 'id' | 'personId'>

const books = table<{ personId: number, plans: StoredPlan[] }>()

const today = () => dayOf(Date.now())
const ownerIdOf = (planId: number) => Math.floor(planId / 1000)

/** The weight plan began on the morning when the scale showed the most. */
function weightGoal(person: Person) {
  const weights = readingsOf(person, 'weight', timeOn(recordedDays()[0]))
  if (!weights.length)
    return { startDay: today(), initWeight: undefined, targetWeight: undefined }
  const first = weights.filter(({ time }) => time < Date.now() - 7 * DAY).reduce((most, reading) => reading.value > most.value ? reading : most, weights[0])
  return { startDay: dayOf(first.time), initWeight: first.value, targetWeight: Math.round(first.value - 2) }
}

/** Besides those on the health tab, the father has plans of every state, and a second page of them. */
function furtherPlans(goal: Pick<StoredPlan, 'initWeight' | 'targetWeight'>): NewPlan[] {
  const usual = { proType: PlanType.Weight, length: 28, packageId: 102, isBought: true, isShown: false, ...goal }
  return [
    { ...usual, name: '秋季巩固计划', startDay: null },
    { ...usual, name: '假期不胖计划', startDay: today() + 10 },
    ...['第九', '第八', '第七', '第六', '第五', '第四', '第三', '第二', '第一'].map((turn, index) => ({ ...usual, name: `${turn}期减脂打卡`, startDay: today() - 120 - index * 30 })),
  ]
}

function pastPlansOf(person: Person): NewPlan[] {
  if (!lifeOf(person))
    return []
  const shown = { length: 90, isBought: true, isShown: true }
  const goal = weightGoal(person)
  const { initWeight, targetWeight } = goal
  return [
    { ...shown, proType: PlanType.Weight, name: '体重管理计划', packageId: 101, ...goal },
    { ...shown, proType: PlanType.Glucose, name: '血糖管理计划', startDay: today() - 11 },
    { ...shown, proType: PlanType.Sleep, name: '睡眠改善计划', startDay: today() - 8 },
    { ...shown, proType: PlanType.Diet, name: '饮食管理计划', startDay: today() - 15 },
    ...person.id === FATHER ? furtherPlans({ initWeight, targetWeight }) : [],
  ]
}

/** A person's past plans are worked out from his weights when they are first asked for. */
export function planTableOf(person: Person) {
  let book = books.find(({ personId }) => personId === person.id)
  if (!book) {
    book = { personId: person.id, plans: [] }
    books.push(book)
    pastPlansOf(person).forEach(plan => addPlan(person, plan))
  }
  return book.plans
}

export function addPlan(person: Person, plan: NewPlan) {
  const plans = planTableOf(person)
  const added = { ...plan, personId: person.id, id: person.id * 1000 + plans.length + 1 }
  plans.push(added)
  return added
}

/** A plan of the user or of his family; anyone else's is refused. */
export function planShown(user: Person, id: unknown) {
  const owner = personShown(user, ownerIdOf(Number(id)) || refuse('该计划不存在'))
  return planTableOf(owner).find(plan => plan.id === Number(id)) ?? refuse('该计划不存在')
}

export function buyPlan(person: Person, id: unknown) {
  planShown(person, id).isBought = true
}

/** Puts it on the health tab, in the place of the other plan of its kind. */
export function showPlan(plan: StoredPlan) {
  const owner = people.find(({ id }) => id === plan.personId)!
  planTableOf(owner).filter(({ proType }) => proType === plan.proType).forEach(other => other.isShown = other === plan)
}

/** 0 not begun, 1 running, 2 over. */
export function planState({ startDay, length }: StoredPlan) {
  if (startDay === null || startDay > today())
    return 0
  return today() < startDay + length ? 1 : 2
}
