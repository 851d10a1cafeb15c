/*
 * Turns a fixed catalogue of health self-tests into numbered surveys, keeps the answers given to
 * them, and works out a score and a paper from each answer. An answer stores just the places of
 * the chosen frequencies; surveyResult computes the score, the kept habits and the ones to improve
 * anew for the record and for the paper. The paper is reached through a path that carries the
 * answer's id, which surveyPaperPath writes and surveyPaperAt reads back.
 */
import type { Person } from '../data/people'
import type { SelfTestRecord, SurveyClassification } from '@/domain/assessments/surveys'
import dayjs from 'dayjs'
import { DAUGHTER, FATHER } from '../data/cast'
import { timeText } from '../records/recordAnswer'
import { nextId, table } from '../state'

/** By classification: the survey's name, what it says of itself, and the good habits that it asks about. */
const CATALOGUE: Record<string, [name: string, desc: string, habits: string][]> = {
  饮食习惯: [
    ['减盐饮食自测', '看看您每天吃进去多少看不见的盐', '做菜用限盐勺，不喝菜汤，少吃咸菜腐乳，买东西看钠含量'],
    ['控糖饮食自测', '主食、水果和饮料里，糖藏在哪里？花两分钟数一数，知道哪些习惯值得保持，哪些可以从今天的下一餐开始改，慢慢来不着急', '每餐有粗粮，不喝含糖饮料，两餐之间吃水果，先吃菜后吃饭'],
    ['三餐规律自测', '按时吃饭，胃才舒服', '每天吃早饭，三餐时间固定，睡前两小时不吃东西，每餐吃七八分饱'],
    ['喝水习惯自测', '', '每天喝够七杯水，不等口渴就喝，运动后小口补水，以白水为主'],
    ['补钙饮食自测', '骨头结实，走路踏实', '每天喝奶，每周吃四次豆制品，常吃深绿色蔬菜，常晒太阳'],
  ],
  运动健身: [
    ['步行习惯自测', '每天走多少、怎么走', '每天走六千步，走路时微微出汗，每周快走五次，穿合脚的鞋'],
    ['久坐自测', '坐着也要动一动', '每小时起身一次，看电视时伸伸腿，打电话时站着，常做家务'],
    ['力量锻炼自测', '', '每周练两次力量，能从椅子上不扶手站起，会用弹力带，练后做拉伸'],
    ['平衡能力自测', '站得稳，少跌倒', '能单脚站十秒，能脚尖接脚跟走路，转身时不晃，常练太极或八段锦'],
    ['运动安全自测', '', '运动前热身，运动后放松，身体不适就停下，带着手机和水'],
  ],
  睡眠心情: [
    ['睡前习惯自测', '睡得好，从睡前一小时开始', '固定时间上床，睡前不看手机，下午不喝浓茶，卧室安静避光'],
    ['午休自测', '', '午睡不超过半小时，三点后不再午睡，躺下睡而不趴着，醒来先坐一会儿'],
    ['心情调节自测', '给心情量量体温', '每天有高兴的事，心烦时找人说话，有自己的爱好，常出门走走'],
    ['家庭沟通自测', '一家人，多说说话', '每周和家人长谈，生气时先停一停，常说谢谢，遇事一起商量'],
    ['记忆力习惯自测', '', '每天读书看报，常和朋友聊天，愿意学新东西，重要的事随手记'],
  ],
  慢病管理: [
    ['血压管理自测', '量得准，吃得对', '每天定时量血压，按医嘱吃药不自停，记下每次的数值，定期复诊'],
    ['血糖管理自测', '', '按时测血糖，知道低血糖怎么办，每天检查双脚，每年查一次眼底'],
    ['用药习惯自测', '药吃对了才有用', '按时按量吃药，知道每种药的作用，不和别人换药吃，定期清理过期药'],
    ['痛风预防自测', '', '少吃内脏和海鲜，不喝酒，多喝水，定期查尿酸'],
    ['护心习惯自测', '', '不吸烟，知道心梗的信号，随身带着急救药，控制血脂'],
  ],
  居家安全: [
    ['防跌倒自测', '十分钟，查一遍家', '卫生间有扶手，地面不湿滑，夜里有夜灯，过道没有杂物'],
    ['用火用电自测', '', '出门前关火关电，不用老化的插座，电动车不在屋里充电，家里有灭火器'],
    ['急救准备自测', '有备才不慌', '记得家人的电话，知道打120怎么说，家里有急救包，学过心肺复苏'],
  ],
}

/**
 * Ids count from 1 in the order of the catalogue's keys, and the surveys derive their classifyId
 * from that same order, so 饮食习惯 is 1 in both. Moving a classification renumbers it and the surveys
 * after it.
 */
export const surveyClasses: SurveyClassification[] = Object.keys(CATALOGUE).map((classifyName, index) => ({ classifyId: index + 1, classifyName }))

/**
 * Best first. An answer stores a word's place in this list, 0 for 总是 and 2 for 很少, so a new order
 * would change the meaning of stored answers.
 */
export const FREQUENCIES = ['总是', '有时', '很少'] as const
/**
 * The most that one habit can earn: 2 with three frequencies.
 */
const FULL_MARKS = FREQUENCIES.length - 1

/** 1 is scored, and every fifth survey is not. */
export const surveys = Object.values(CATALOGUE).flatMap((list, shelf) => list.map(([surveyName, surveyDesc, habits]) => ({ classifyId: shelf + 1, surveyName, surveyDesc, habits: habits.split('，') }))).map((survey, index) => ({ id: index + 1, surveyType: index % 5 === 3 ? 2 : 1, ...survey }))

/** The organisation of the others offers none. */
export const offersSurveys = (person: Person) => [FATHER, DAUGHTER].includes(person.id)

interface SurveyAnswer {
  id: number
  userId: number
  surveyId: number
  /**
   * In milliseconds, as Date.now() gives it.
   */
  time: number
  /** The place of the chosen frequency, habit by habit. */
  answers: number[]
}

/**
 * The father's twelve answers to survey 1 run from 260 days ago to 29 days ago, 21 days apart. His
 * habits start at places 0, 1, 2, 1 and improve by one place in turn, after turns 3, 5, 7 and 9,
 * never below 0. They end at 0, 0, 1, 0, so his score climbs from 50 to 88.
 */
const answers = table(() => [
  ...Array.from({ length: 12 }, (_, turn) => ({ userId: FATHER, surveyId: 1, daysAgo: 260 - turn * 21, answers: [0, 1, 2, 1].map((place, index) => Math.max(0, place - Number(turn > 3 + index * 2))) })),
  { userId: DAUGHTER, surveyId: 7, daysAgo: 9, answers: [2, 1, 1, 0] },
].map(({ daysAgo, ...answer }, index): SurveyAnswer => ({ id: index + 1, ...answer, time: dayjs().subtract(daysAgo, 'day').hour(20).valueOf() })))

/**
 * Ids may come as text. A missing one becomes NaN, which equals no id, so nothing is found.
 */
export const findSurvey = (id: unknown) => surveys.find(survey => survey.id === Number(id))
export const findSurveyAnswer = (id: unknown) => answers.find(answer => answer.id === Number(id))

/** Newest first. */
export const surveyAnswersOf = (person: Person, surveyId: unknown) => answers.filter(answer => answer.userId === person.id && answer.surveyId === Number(surveyId)).sort((a, b) => b.time - a.time)

/**
 * The places must follow the order of the survey's habits, because surveyResult pairs the two by
 * index.
 */
export function addSurveyAnswer(userId: number, surveyId: number, places: number[]) {
  const answer = { id: nextId(answers), userId, surveyId, time: Date.now(), answers: places }
  answers.push(answer)
  return answer
}

/**
 * Finds the answer by identity, so it needs the stored object, as findSurveyAnswer gives it. For a
 * copy indexOf would be -1, and splice would then take out the last answer.
 */
export const deleteSurveyAnswer = (answer: SurveyAnswer) => void answers.splice(answers.indexOf(answer), 1)

/** Out of 100, and the habits that still have room. */
export function surveyResult({ surveyId, answers: places }: SurveyAnswer) {
  // A stored answer must name an existing survey, as its habits are read right away.
  const survey = findSurvey(surveyId)!
  // Each habit earns 2 less its place. Places 2, 1, 1, 0 earn 0 + 1 + 1 + 2 = 4 of 8, a score of
  // 50.
  const score = Math.round(places.reduce((sum, place) => sum + FULL_MARKS - place, 0) / (survey.habits.length * FULL_MARKS) * 100)
  // Only place 0 counts as kept. A habit done 有时 earns a point and is still listed for
  // improvement.
  return { survey, score, kept: survey.habits.filter((_, index) => !places[index]), toImprove: survey.habits.filter((_, index) => places[index]) }
}

/**
 * The score is filled in for unscored surveys too, with surveyType beside it to tell them apart;
 * the paper leaves it out for those.
 */
export function surveyRecord(answer: SurveyAnswer): SelfTestRecord {
  const { survey: { id, surveyType, surveyName }, score } = surveyResult(answer)
  return { id: answer.id, surveysId: id, surveyType, surveyName, score, createTime: timeText(answer.time) }
}

/** The result as a document. */
function surveyPaper(answer: SurveyAnswer) {
  const { survey, score, kept, toImprove } = surveyResult(answer)
  return {
    title: survey.surveyName,
    lines: [
      `测试时间：${timeText(answer.time).slice(0, 10)}`,
      ...survey.surveyType === 1 ? [`得分：${score}分`] : [],
      ...kept.map(habit => `做得好：${habit}`),
      ...toImprove.map(habit => `可以改进：${habit}`),
      '本结果仅供参考，不是诊断。',
    ],
  }
}

/**
 * The id has to stay right before .pdf, where surveyPaperAt looks for it.
 */
export const surveyPaperPath = (answerId: number) => `/mobile/surveyResults/${answerId}.pdf`

/**
 * The pattern is tied to the end of the address only, so a full address works as well as a bare
 * path. An address that doesn't match gives undefined, just like an id that no answer has.
 */
export function surveyPaperAt(address: string) {
  const answer = findSurveyAnswer(address.match(/\/mobile\/surveyResults\/(\d+)\.pdf$/)?.[1])
  return answer && surveyPaper(answer)
}
