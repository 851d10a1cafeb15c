/*
 * Keeps the blood lipid assessments in memory and turns them into reports, both for the client and
 * as text for a PDF. Only the four measured values and the person's details are stored. Findings,
 * risk level and report number are worked out from them at each request, so list, detail and paper
 * agree. New assessments go to the front, which keeps each person's list newest first.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { DiseaseReport } from '@/domain/assessments/bloodFat'
import { DAUGHTER, FATHER, MOTHER } from '../data/cast'
import { people, profileOf } from '../data/people'
import { DAY } from '../data/readings/calendar'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { timeText } from '../records/recordAnswer'
import { table } from '../state'

type Lipid = 'tc' | 'tg' | 'hdl' | 'ldl'

/**
 * Name, phone, sex and age are kept as they were at the time of the assessment, so a later change
 * of the profile does not rewrite an old report. The portrait is not kept; `reportOf` looks it up
 * among the people.
 */
interface Assessment {
  id: number
  userId: number
  createdAt: number
  checkTime: string
  realName: string
  phone: string
  sex: number | null
  age: number | string
  values: Record<Lipid, number>
}

/** In mmol/L, for people without heart disease. */
const LIPIDS: Record<Lipid, { name: string, isAbnormal: (value: number) => boolean, range: string }> = {
  tc: { name: '总胆固醇(TC)', isAbnormal: value => value >= 5.2, range: '<5.2' },
  tg: { name: '甘油三酯(TG)', isAbnormal: value => value >= 1.7, range: '<1.7' },
  hdl: { name: '高密度脂蛋白(HDL-C)', isAbnormal: value => value < 1, range: '≥1.0' },
  ldl: { name: '低密度脂蛋白(LDL-C)', isAbnormal: value => value >= 3.4, range: '<3.4' },
}
/**
 * This order is also the order of the rows in the report and in the paper.
 */
const KEYS = Object.keys(LIPIDS) as Lipid[]
/**
 * Indexed by the number of abnormal values, 0 to 4, so there must be one more level than there are
 * lipids.
 */
const RISKS = ['低风险', '轻度风险', '中度风险', '较高风险', '高风险']

/**
 * The check is dated one day before the report. The user id must belong to one of `people`, as the
 * lookup is asserted.
 */
function past(userId: number, daysAgo: number, tc: number, tg: number, hdl: number, ldl: number): Omit<Assessment, 'id'> {
  const { name: realName, phone, sex, age } = profileOf(people.find(({ id }) => id === userId)!)
  const createdAt = Date.now() - daysAgo * DAY
  return { userId, createdAt, checkTime: timeText(createdAt - DAY), realName, phone, sex: Number(sex), age, values: { tc, tg, hdl, ldl } }
}

/** Newest first. */
const assessments = table<Assessment>(() => [
  past(FATHER, 12, 5.86, 2.12, 1.02, 3.92),
  past(FATHER, 43, 5.1, 1.92, 1.08, 3.2),
  past(FATHER, 75, 4.9, 1.5, 1.1, 3.1),
  ...Array.from({ length: 9 }, (_, index) => past(FATHER, 110 + index * 31, 5.3 + index / 10, 1.6, 1.05, 3.3)),
  past(MOTHER, 30, 4.8, 1.3, 1.4, 2.9),
].map((entry, index) => ({ id: index + 1, ...entry })))

/**
 * For 5.86, 2.12, 1.02 and 3.92 the first, second and fourth are abnormal, while an HDL of 1.02 is
 * not below 1. Three findings lead to the fourth risk level.
 */
const abnormalIn = ({ values }: Assessment) => KEYS.filter(key => LIPIDS[key].isAbnormal(values[key]))

function reportOf(assessment: Assessment): DiseaseReport {
  const { id, userId, createdAt, checkTime, realName, phone, sex, age, values } = assessment
  const abnormal = abnormalIn(assessment)
  // The report number joins the day and the padded id: report 1 created on 2026-06-17 gets
  // `XZ202606170001`.
  return {
    id,
    reportNo: `XZ${timeText(createdAt).slice(0, 10).replace(/-/g, '')}${String(id).padStart(4, '0')}`,
    resultStr: abnormal.length ? `${abnormal.length}项血脂指标异常` : '血脂指标正常',
    createTime: timeText(createdAt),
    checkTime,
    realName,
    phone,
    sex,
    age,
    avatarUrl: people.find(({ id }) => id === userId)!.avatarUrl,
    result: abnormal.length ? 1 : 0,
    riskResult: RISKS[abnormal.length],
    statusList: KEYS.map(key => ({ name: LIPIDS[key].name, value: String(values[key]), dataValue: `${values[key]}mmol/L`, status: Number(abnormal.includes(key)) })),
    reportUrl: `/mobile/reports/bloodFat-${id}.pdf`,
  }
}

/** What the PDF of that name says. */
export function bloodFatPaper(name: string) {
  // The name comes without its extension: `bloodFat-3` belongs to the report whose `reportUrl`
  // ends in `bloodFat-3.pdf`. An unknown name gives undefined instead of a refusal.
  const assessment = assessments.find(({ id }) => name === `bloodFat-${id}`)
  if (!assessment)
    return undefined
  const { realName, checkTime, values } = assessment
  const { resultStr, riskResult } = reportOf(assessment)
  return {
    title: '血脂评估报告',
    lines: [`姓名：${realName}`, `检查时间：${checkTime}`, `结论：${resultStr}，${riskResult}`, ...KEYS.map(key => `${LIPIDS[key].name}：${values[key]}（${LIPIDS[key].range}）`), '饮食：少吃内脏、肥肉和油炸食品', '运动：每周快走五次，每次三十分钟', '三个月后复查。本报告不能代替诊断。'],
  }
}

function valuesIn(dataValue: unknown) {
  // The values arrive as JSON inside a text field, each as it was typed. A missing field is read
  // as an empty object, which then fails on the first lipid.
  const typed = JSON.parse(String(dataValue ?? '{}')) as Partial<Record<Lipid, string>>
  return Object.fromEntries(KEYS.map((key) => {
    // `parseFloat` gives NaN for an empty or missing value, and NaN fails the comparison below
    // just as a negative number does, so both are refused by the lipid's name. Zero passes.
    const value = Number.parseFloat(typed[key] ?? '')
    return [key, value >= 0 ? value : refuse(`请输入正确的${LIPIDS[key].name}`)]
  })) as Record<Lipid, number>
}

/**
 * Keeps the order of the table, so no sorting is needed here.
 */
const reportsOf = (person: Person) => assessments.filter(({ userId }) => userId === person.id).map(reportOf)

export const bloodFatAssessments: Routes = {
  'GET customer/diseaseReport/getAiDiseaseStatus': ({ user }) => ({ status: Number(user.id !== DAUGHTER) }),
  'GET customer/diseaseReport/getDiseaseIntroImage': () => '/mobile/static/WeChat/newImage/blood_fat_programme.png',
  'POST customer/diseaseReport/list': ({ user, params }) => pageOf(reportsOf(user), params),
  'GET customer/diseaseReport/detail': ({ user, params }) => {
    // The list shows only the user's own reports, but a single one also opens for somebody to whom
    // its owner is shown. The owner is known only once the report is found, hence this order.
    const assessment = assessments.find(({ id }) => id === Number(params.id)) ?? refuse('该报告不存在')
    personShown(user, assessment.userId)
    return reportOf(assessment)
  },
  'POST customer/diseaseReport/addReport': ({ user, params: { realName, phone, sex, age, checkTime, dataValue } }) => {
    // Counting works as an id because nothing here removes an assessment: the 13 built in have 1
    // to 13, and the next gets 14.
    const id = assessments.length + 1
    // `valuesIn` runs while the argument is being built, so refused values leave the table
    // untouched. The personal details are those of the form, but the owner is the signed-in user.
    assessments.unshift({ id, userId: user.id, createdAt: Date.now(), checkTime, realName, phone, sex, age, values: valuesIn(dataValue) })
    return id
  },
}
