/*
 * Builds the constitution questionnaire from one table of types, keeps the filled-in papers and
 * scores them. Questions and answers carry a `conclusionId`, which is the place of a type in the
 * table plus one and links a chosen option to the type it speaks for. A paper stores only the
 * answers; scores, the leading type and its advice are derived whenever a record or detail is
 * asked for.
 */
import type { Person } from '../data/people'
import type { Constitution, ConstitutionAnswer, ConstitutionAnswerDetail, ConstitutionRecord } from '@/domain/assessments/constitution'
import dayjs from 'dayjs'
import { ConstitutionQuestionType } from '@/domain/assessments/constitution'
import { FATHER, MOTHER } from '../data/cast'
import { timeText } from '../records/recordAnswer'
import { nextId, table } from '../state'

const { single, multiple, text } = ConstitutionQuestionType

/** Each type with what helps it, and the questions that speak for it. A question with a list of signs takes several answers. */
const TYPES: [name: string, advice: string, ...questions: (string | [string, string])[]][] = [
  ['平和质', '作息规律，饮食有节，保持现在的好习惯。', '您精力充沛，胃口好、睡得香吗？'],
  ['气虚质', '多吃山药、大枣和鸡肉，做八段锦这样的缓和运动，别熬夜。', '您容易疲乏，说话没有力气吗？', '您比别人容易感冒吗？'],
  ['阳虚质', '注意保暖，少吃生冷，常用热水泡脚，多晒太阳。', '您的手脚发凉吗？', '您吃了凉的东西会不舒服吗？'],
  ['阴虚质', '多吃银耳、梨和百合，少吃辛辣，晚上早些睡。', '您感到口干、眼睛干涩吗？', '您的手心脚心发热吗？'],
  ['痰湿质', '饮食清淡，少吃甜腻，每天快走三十分钟。', ['您有下面哪些情况？', '肚子松软肥胖、身体发沉、嘴里发黏、饭后犯困']],
  ['气郁质', '常和朋友聊天，出门走走，培养一个爱好。', '您感到闷闷不乐吗？', ['您有下面哪些情况？', '容易叹气、喉咙有异物感、胁肋发胀']],
]

const HOW_MUCH = ['没有', '很少', '有时', '经常', '总是']
/**
 * The scores of a frequency question run from 0 to 4, so the last option is the full score.
 */
const FULL_SCORE = HOW_MUCH.length - 1
const SIGN_SCORE = 2

/**
 * Both counters run across the whole questionnaire, so an option id is unique among all questions.
 * Ids follow the order of `TYPES`: inserting a question shifts those after it, and stored answers
 * refer to them.
 */
let [lastQuestion, lastOption] = [0, 0]
/**
 * Used directly as a callback of `map`, where the second argument is the index. That is how the
 * five frequencies get the scores 0 to 4.
 */
const optionOf = (optionText: string, optionScore: number) => ({ id: ++lastOption, optionText, optionScore })

/**
 * Frequency questions are required, while lists of signs are not, since somebody may have none of
 * them. The closing free text has `conclusionId` 0, which no type has, so it never counts towards
 * a score.
 */
export const constitution: Constitution & { questions: NonNullable<Constitution['questions']> } = {
  id: 1,
  dialecticalName: '中医体质测评',
  questions: [
    ...TYPES.flatMap(([, , ...questions], type) => questions.map(question => ({
      id: ++lastQuestion,
      question: typeof question === 'string' ? question : question[0],
      typeId: typeof question === 'string' ? single : multiple,
      required: Number(typeof question === 'string'),
      conclusionId: type + 1,
      optionsList: typeof question === 'string'
        ? HOW_MUCH.map(optionOf)
        : question[1].split('、').map(sign => optionOf(sign, SIGN_SCORE)),
    }))),
    { id: ++lastQuestion, question: '您还有什么想告诉管家的？', typeId: text, required: 0, conclusionId: 0, optionsList: [optionOf('补充说明', 0)] },
  ],
}

type Paper = Pick<ConstitutionAnswer, 'userId' | 'questions'> & { id: number, time: number }

/** Answers that lean towards one of the types. */
function leaningTo(type: number, strength: number): ConstitutionAnswer['questions'] {
  // Questions of the chosen type get the option at place `strength`, and the others the second
  // option, which scores 1. With strength 3, a type with two frequency questions reaches 6 of 8,
  // or 75, against 25 for others of that shape.
  return constitution.questions.filter(({ typeId }) => typeId === single).map(({ id, conclusionId, optionsList }) => {
    const option = optionsList[conclusionId === type ? strength : 1]
    return { id, conclusionId, optionsList: [{ id: option.id, optionScore: option.optionScore! }] }
  })
}

/**
 * The father's twelve papers run from 350 days ago to 31 days ago. The first eight lean towards
 * type 3 and the last four towards type 2, so his history shows a change.
 */
const papers = table((): Paper[] => [
  ...Array.from({ length: 12 }, (_, turn) => ({ userId: FATHER, daysAgo: 350 - turn * 29, questions: leaningTo(turn < 8 ? 3 : 2, turn % 2 ? 4 : 3) })),
  { userId: MOTHER, daysAgo: 20, questions: leaningTo(4, 3) },
].map(({ daysAgo, ...paper }, index) => ({ id: index + 1, ...paper, time: dayjs().subtract(daysAgo, 'day').hour(10).valueOf() })))

export const findTestPaper = (id: unknown) => papers.find(paper => paper.id === Number(id))

/** Newest first. */
export const testPapersOf = (person: Person) => papers.filter(({ userId }) => userId === person.id).sort((a, b) => b.time - a.time)

export function addTestPaper(userId: number, questions: ConstitutionAnswer['questions']) {
  const paper = { id: nextId(papers), userId, questions, time: Date.now() }
  papers.push(paper)
  return paper
}

/**
 * Finds the paper by identity, so it must be the very object held in `papers`, as `findTestPaper`
 * returns it.
 */
export const deleteTestPaper = (paper: Paper) => void papers.splice(papers.indexOf(paper), 1)

/** Each type's share of the score that its questions can bring. */
function scoresOf({ questions }: Paper) {
  return TYPES.map(([name], index) => {
    const asked = constitution.questions.filter(({ conclusionId }) => conclusionId === index + 1)
    // The most that a type can reach depends on its questions: one frequency question and a list
    // of three signs make 4 + 3 × 2 = 10.
    const most = asked.reduce((sum, { typeId, optionsList }) => sum + (typeId === single ? FULL_SCORE : optionsList.length * SIGN_SCORE), 0)
    // Sums the scores that the answers carry themselves, under the type they name. Questions left
    // out add nothing but still count in `most`.
    const reached = questions.filter(({ conclusionId }) => conclusionId === index + 1).flatMap(({ optionsList }) => optionsList).reduce((sum, { optionScore }) => sum + Number(optionScore), 0)
    // A share makes types with different numbers of questions comparable, and the cap holds it at
    // 100 even if the scores sent add up to more.
    return { name, score: Math.min(100, Math.round(reached / most * 100)) }
  })
}

/**
 * Only a higher score replaces the leader, so in a tie the type that comes first in `TYPES` wins.
 * If every score is 0, that is the first type.
 */
const strongestOf = (paper: Paper) => scoresOf(paper).reduce((strongest, type) => type.score > strongest.score ? type : strongest)

export const constitutionRecord = (paper: Paper): ConstitutionRecord => ({ id: paper.id, dialecticalName: constitution.dialecticalName, score: strongestOf(paper).score, createTime: timeText(paper.time) })

export function constitutionDetail(paper: Paper): ConstitutionAnswerDetail {
  const { name } = strongestOf(paper)
  return {
    ...constitutionRecord(paper),
    conclusion: name,
    advice: TYPES.find(type => type[0] === name)![1],
    scores: scoresOf(paper),
    answers: constitution.questions.flatMap(({ id, question, optionsList }) => {
      const given = paper.questions.find(answer => answer.id === id)?.optionsList ?? []
      // Text sent with the answer comes first, which is how free text gets through. Otherwise the
      // wording is looked up by option id; the inner `id` is the option's and hides the
      // question's.
      const answer = given.map(({ id, optionText }) => optionText || optionsList.find(option => option.id === id)?.optionText).join('、')
      // Questions without an answer drop out of the detail instead of appearing empty.
      return answer ? [{ question, answer }] : []
    }),
  }
}
