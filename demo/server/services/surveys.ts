/*
 * Builds the two questionnaires that can go with a service package and keeps the answers people
 * send in. The question lists are written without ids; `surveyOf` fills in the defaults and
 * derives ids from the survey number and each question's place. Saved answers go into a table of
 * their own, which refers to a survey only by its number.
 */
import type { Person } from '../data/people'
import type { SignSurveyQuestion, SurveyOption } from '@/domain/services/signSurvey'
import { table } from '../state'

type Question = Omit<SignSurveyQuestion, 'id' | 'surveysId' | 'optionsList'> & { optionsList?: Omit<SurveyOption, 'id'>[] }

/**
 * For options that carry only a text and no value for the profile.
 */
const choices = (...texts: string[]) => texts.map(optionText => ({ optionText, fieldValue: '', optionValue: '' }))
/**
 * Pairs a text with a stored value; the questions on sex and marriage use it too.
 */
const illness = (fieldValue: string, optionText: string) => ({ fieldValue, optionText, optionValue: '' })
/** What the answer of a question without choices hangs on. */
const field = [{ optionText: '', fieldValue: '', optionValue: '' }]

/**
 * The second question leaves out `required`, so `surveyOf` makes it optional.
 */
const SHORT: Question[] = [
  { question: '您平时的活动量', typeId: 1, required: 1, optionsList: choices('多数时间坐着', '每天散步', '经常锻炼') },
  { question: '最想改善的地方', typeId: 3, optionsList: field },
]

/** Every kind of question, with the fields of the profile that are treated in their own way. */
const FULL: Question[] = [
  { question: '您平时的活动量', typeId: 1, required: 1, defValue: '', optionsList: choices('多数时间坐着', '每天散步', '经常锻炼') },
  { question: '是否有药物过敏', dataType: 1, required: 1, optionsList: [...choices('没有'), { optionText: '有，请在备注里写明', fieldValue: '', optionValue: '', type: 3 }] },
  { question: '您有过哪些慢性病', dataType: 2, fieldId: 7, required: 1, defValue: '147,154', optionsList: [illness('147', '高血压'), illness('154', '高血脂'), illness('155', '糖尿病'), illness('156', '以上都没有')] },
  { question: '哪些时候觉得不舒服', typeId: 2, optionsList: choices('早晨起床', '饭后', '夜里') },
  { question: '您的性别', dataType: 1, fieldId: 8, required: 1, defValue: '1', optionsList: [illness('1', '男'), illness('2', '女')] },
  { question: '您的婚姻状况', typeId: 1, fieldId: 14, optionsList: [illness('married', '已婚'), illness('single', '未婚'), illness('', '不方便说')] },
  { question: '您的出生日期', typeId: 20, dataType: 5, fieldId: 20, required: 1, defValue: '1958-02-17 00:00:00', optionsList: field },
  { question: '上次体检的日期', typeId: 20, dataType: 5, optionsList: field },
  { question: '希望从哪天开始', dataType: 4, optionsList: field },
  { question: '您的腰围', typeId: 19, dataType: 3, fieldId: 19, optionsList: field },
  { question: '最近量到的体重', typeId: 5, dataType: 3, fieldId: 5, optionsList: field },
  { question: '还有什么想告诉管家的', typeId: 3, optionsList: field },
  { question: '请拍下正在吃的药', dataType: 7, required: 1, optionsList: field },
  { question: '请上传最近的体检报告', dataType: 8, required: 1, optionsList: field },
]

function surveyOf(surveysId: number, questions: Question[]): SignSurveyQuestion[] {
  return questions.map((question, index) => {
    // The third question of survey 2 gets 203. Moving a question changes its id, and more than 99
    // questions would run into the next survey's numbers.
    const id = surveysId * 100 + index + 1
    // Defaults stand before the question, so its own values win, while the ids come after it. Each
    // option is copied, which lets several questions share `field` and still get ids of their own.
    // The options of question 203 run from 2030 to 2033; more than ten would collide with those of
    // 204.
    return { required: 0, fieldId: 0, defValue: null, ...question, id, surveysId, optionsList: (question.optionsList ?? []).map((option, place) => ({ ...option, id: id * 10 + place })) }
  })
}

export const surveys = { short: surveyOf(1, SHORT), full: surveyOf(2, FULL) }

/** What signers have answered, for the butler. */
export const surveyAnswers = table<{ id: number, userId: number, surveyId: number, questions: unknown[] }>()

export function saveSurveyAnswer(person: Person, { surveyId, questions }: { surveyId?: unknown, questions?: unknown }) {
  // Counted from the rows, so ids stay unique only while no answer is removed.
  const id = surveyAnswers.length + 1
  // The signer comes from `person`, not from the request, and anything but an array of questions
  // is stored as an empty list.
  surveyAnswers.push({ id, userId: person.id, surveyId: Number(surveyId), questions: Array.isArray(questions) ? questions : [] })
  return id
}
