/*
 * Keeps the assessment reports in a table and builds the questions of one on request. A stored row
 * holds only the owner, name, status and time. assessmentAnswerOf adds the facts from the person's
 * current profile and a set of fixed sections, which the small builders below bring into the
 * common question shape.
 */
import type { AssessmentAnswerDetail, AssessmentQuestion, AssessmentReportRecord } from '@/domain/assessments/reports'
import dayjs from 'dayjs'
import { DAUGHTER, FATHER, MOTHER } from '../data/cast'
import { personById } from '../data/people'
import { timeText } from '../records/recordAnswer'
import { table } from '../state'

type StoredReport = AssessmentReportRecord & { userId: number }

/** One with every kind of section. */
const FULL_REPORT = 1

const NAMES = ['老年综合健康评估', '营养状况评估', '跌倒风险评估', '睡眠质量评估']

/**
 * Ids follow the order of the rows, so the first row, the father's report of 2 days ago, gets
 * FULL_REPORT. Moving another row to the front would make that one the full report. The father's
 * 13 rows run from 2 to 206 days ago, newest first.
 */
export const assessmentReports = table((): StoredReport[] => [
  ...Array.from({ length: 13 }, (_, turn) => ({ userId: FATHER, assessmentName: turn === 5 ? null : NAMES[turn % NAMES.length], status: [1, 2, 0, -1, 1, null][turn] ?? 2, daysAgo: 2 + turn * 17 })),
  { userId: MOTHER, assessmentName: NAMES[0], status: 1, daysAgo: 5 },
  { userId: DAUGHTER, assessmentName: NAMES[3], status: 2, daysAgo: 40 },
].map(({ daysAgo, ...report }, index) => ({ id: FULL_REPORT + index, ...report, updateTime: timeText(dayjs().subtract(daysAgo, 'day').hour(16).valueOf()) })))

/**
 * Option ids count from 1, and the answers below refer to them by these ids.
 */
const options = (texts: string) => texts.split('、').map((optionText, index) => ({ id: index + 1, optionText }))
const typed = (text: string) => [{ optionId: null, optionText: text }]
const fact = (fieldId: number, question: string, text: string): AssessmentQuestion => ({ questionType: 1, fieldId, question, optionsList: [], answerItems: typed(text) })

/**
 * The answers carry ids only; their text is found through optionsList.
 */
function chosen(question: string, texts: string, ids: number[]): AssessmentQuestion {
  return { questionType: 1, fieldId: 30, question, optionsList: options(texts), answerItems: ids.map(optionId => ({ optionId, optionText: '' })) }
}

/** `scores` stand in the order of the items, out of 10. */
function radar(question: string, items: string, scores: number[]): AssessmentQuestion {
  // The first score belongs to option 1, so items and scores must have the same length and order.
  return { questionType: 2, typeId: 7, question, optionScore: 10, passOptionScore: 6, optionsList: options(items), answerItems: scores.map((score, index) => ({ optionId: index + 1, optionText: String(score) })) }
}

function scale(question: string, steps: string, step: number, value: string): AssessmentQuestion {
  return { questionType: 2, typeId: 8, question, optionsList: options(steps), answerItems: [{ optionId: step, optionText: value }] }
}

const freeText = (question: string, text: string): AssessmentQuestion => ({ questionType: 2, typeId: 3, question, optionsList: [], answerItems: typed(text) })

export function assessmentAnswerOf({ id, userId, assessmentName }: StoredReport): AssessmentAnswerDetail {
  const { name, sex, birthday, height, weight } = personById(userId)
  // The fallbacks keep the BMI computable: 165 cm and 60 kg give 60 / 1.65² = 22.0.
  const [tall, heavy] = [height ?? 165, weight ?? 60]
  const facts = [
    fact(17, '姓名', name),
    fact(8, '性别', sex === '1' ? '男' : '女'),
    fact(20, '出生日期', birthday),
    fact(19, '身高', String(tall)),
    fact(5, '体重', String(heavy)),
    fact(6, 'BMI', (heavy / (tall / 100) ** 2).toFixed(1)),
    chosen('平时和谁住', '独自居住、和老伴、和子女', [2]),
    chosen('常做的运动', '散步、太极拳、游泳、广场舞', [1, 2]),
  ]
  const sections = [
    radar('身体功能', '力量、平衡、耐力、柔韧、反应', [7, 5, 8, 6, 7]),
    radar('生活能力', '饮食、穿衣、洗澡、上下楼、外出', [10, 9, 8, 6, 7]),
    scale('营养', '不足、略低、良好', 3, '26分'),
    scale('跌倒风险', '低、较低、中等、高', 2, '1项'),
    freeText('管家的建议', '每天练习单脚站立，洗澡时请用防滑垫。三个月后再评估一次。'),
    freeText('您的补充', '晚上起夜两次。'),
  ]
  // Other reports get the first six facts and the sections from the place of their name up to the
  // advice. The fall risk report stands at place 2, so it shows nutrition, fall risk and advice,
  // but not the person's own additions.
  return { questions: id === FULL_REPORT ? [...facts, ...sections] : [...facts.slice(0, 6), ...sections.slice(NAMES.indexOf(assessmentName ?? '') % 4, 5)] }
}
