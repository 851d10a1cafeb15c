/*
 * Holds the statements of twelve psychological self-tests, stores the answers given to them and
 * grades them. `type`, counted from 1, selects the statements, and for some types `sex` selects a
 * second wording. An answer is a place in `HOW_OFTEN`, matched to its statement by position alone.
 * Score, level and findings are worked out from the stored answers when a record is asked for.
 */
import type { Person } from '../data/people'
import type { PsychTestRecord } from '@/domain/assessments/psychology'
import dayjs from 'dayjs'
import { PSYCH_TEST_NAMES, SEXUAL_TEST } from '@/domain/assessments/psychology'
import { FATHER, MOTHER } from '../data/cast'
import { randomFor } from '../data/random'
import { timeText } from '../records/recordAnswer'
import { nextId, table } from '../state'

/**
 * The place in this list is also the weight of an answer, so the order must run from least to
 * most.
 */
export const HOW_OFTEN = ['从不', '偶尔', '经常', '总是'] as const
const MOST = HOW_OFTEN.length - 1

/** What each kind asks of the last two weeks, by `type`. Where a woman is asked something else, hers comes second. */
const STATEMENTS: [string, string?][] = [
  ['夜里出汗多，容易精力不足，脾气比以前急，记性变差，对事情提不起劲', '突然一阵潮热出汗，夜里睡不踏实，心里烦躁，关节酸痛，觉得心慌'],
  ['高兴不起来，对喜欢的事没了兴趣，觉得没有精神，胃口变差，觉得自己帮不上忙'],
  ['反复检查门和煤气，一件事在脑子里转个不停，东西必须摆得整齐，反复洗手，做事怕出错而很慢'],
  ['担心别人不喜欢我，和人说话不自在，别人一句话想很久，觉得没人理解我，不愿见生人'],
  ['心里紧张不安，总担心要出事，坐不住，手心出汗，难以放松'],
  ['觉得别人在议论我，很难相信别人，觉得自己的功劳被忽视，对人有戒心，和人争对错'],
  ['头痛头重，腰背酸痛，胸口发闷，手脚发沉，到处不舒服又查不出原因'],
  ['害怕独自出门，害怕人多的地方，因为害怕而绕路，坐车时不安，害怕时心跳很快'],
  ['一点小事就发火，想大声喊叫，想摔东西，和人争吵，发火后很后悔'],
  ['思路容易断，觉得想法不受自己控制，听见别人没听见的声音，觉得和人隔着一层，很难集中注意力'],
  ['睡得不好，吃饭不香，早醒后睡不着，做什么都没意思，觉得日子难熬'],
  ['不好意思谈亲密的话题，对亲密的事感到有压力，很少表达对伴侣的喜欢，觉得伴侣不懂我，不知道该向谁请教', '和伴侣很少谈心，不愿说出自己的感受，对身体的变化感到不安，很少有独处的时间，不知道该向谁请教'],
]

/**
 * Gives undefined for a type that does not exist. A `sex` of 2 gets the second wording where there
 * is one, and everyone else the first. The Chinese comma separates statements, so none may contain
 * one.
 */
export function statementsOf(type: number, sex: number) {
  const [everyone, womans] = STATEMENTS[type - 1] ?? []
  return ((sex === 2 && womans) || everyone)?.split('，')
}

/**
 * `sex` is kept with the test because it decides which wording the answers belong to; the position
 * of an answer means nothing without it.
 */
interface PsychTest {
  id: number
  randomId: string
  userId: number
  type: number
  sex: number
  time: number
  /** The place of the chosen frequency, statement by statement. */
  answers: number[]
}

const past = (userId: number, sex: number, type: number, daysAgo: number, answers: number[]) => ({ userId, sex, type, time: dayjs().subtract(daysAgo, 'day').hour(21).valueOf(), answers })

/** Results are opened by a key that nobody can guess from another one. */
const keyOf = (id: number) => Array.from({ length: 3 }, (_, part) => randomFor('psychology', id, part).between(1e8, 1e9 - 1).toString(36)).join('')

/**
 * Each of these has five answers, as many as its type has statements. The id and the key are made
 * from the same place in the list.
 */
const tests = table((): PsychTest[] => [
  past(FATHER, 1, 1, 120, [1, 2, 1, 1, 0]),
  past(FATHER, 1, 1, 12, [1, 1, 0, 1, 0]),
  past(FATHER, 0, 5, 45, [1, 1, 2, 0, 1]),
  past(FATHER, 1, 12, 60, [1, 0, 2, 1, 1]),
  past(MOTHER, 2, 1, 30, [2, 1, 1, 2, 1]),
  past(MOTHER, 2, 12, 8, [2, 1, 2, 1, 0]),
].map((test, index) => ({ id: index + 1, randomId: keyOf(index + 1), ...test })))

/** Newest first. */
export const psychTestsOf = (person: Person, type: number) => tests.filter(test => test.userId === person.id && test.type === type).sort((a, b) => b.time - a.time)

export const findPsychTest = (randomId: unknown) => tests.find(test => test.randomId === randomId)

/**
 * The caller gets the stored test with its new `randomId`, the key by which `findPsychTest` finds
 * it again.
 */
export function addPsychTest(facts: Pick<PsychTest, 'userId' | 'type' | 'sex' | 'answers'>) {
  const id = nextId(tests)
  const test = { id, randomId: keyOf(id + Date.now()), ...facts, time: Date.now() }
  tests.push(test)
  return test
}

export const deletePsychTest = (test: PsychTest) => void tests.splice(tests.indexOf(test), 1)

/**
 * The bounds are inclusive and must rise, since the first one that is not below the score is
 * taken: 25 is still the first level, 26 the second. The last must be 100 so that every score
 * finds a level.
 */
const LEVELS = [[25, '状态良好'], [50, '略有困扰'], [75, '困扰较多'], [100, '困扰明显']] as const

/** Out of 100: the more, the heavier it weighs. */
export function psychRecord({ id, randomId, userId, type, sex, time, answers }: PsychTest): PsychTestRecord {
  // Five answers of 1, 2, 1, 1 and 0 add up to 5 of a possible 15, which gives 33 and the second
  // level. There must be at least one answer to divide by.
  const score = Math.round(answers.reduce((sum, place) => sum + place, 0) / (answers.length * MOST) * 100)
  // Keeps the statements answered with one of the two highest frequencies. It needs a type that
  // exists and the `sex` the test was taken with.
  const findings = statementsOf(type, sex)!.filter((_, index) => answers[index] >= 2)
  // Only this one combination gets a text, with a fixed sentence when there are no findings. For
  // all other tests `info` is null.
  const info = type === SEXUAL_TEST && sex === 2 ? findings.join(',') || '没有明显的困扰' : null
  return { id, randomId, userId, type, sex, score, level: LEVELS.find(([most]) => score <= most)![1], info, createTime: timeText(time) }
}

/**
 * The names are listed in the order of the types, which count from 1.
 */
export const psychTitle = (type: number) => `${PSYCH_TEST_NAMES[type - 1]}自测`
