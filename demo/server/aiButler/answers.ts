/*
 * Builds the butler's answers as Markdown, most of them led by a `<think>` block. `answerTo`
 * chooses by the exact text of the question: the one about blood pressure is answered from the
 * person's own readings, those in `SET_ANSWERS` from fixed texts, and anything else gets the
 * general answer. Pictures only add a sentence in front of the visible text.
 */
import type { Person } from '../data/people'
import { getBloodPressureStatus, getBloodPressureStatusText } from '@/domain/vitals/vitalSignBands'
import { readingsOfDay } from '../data/readings'
import { clockText, DAY } from '../data/readings/calendar'

const paragraphs = (...texts: string[]) => texts.join('\n\n')
const think = (text: string) => `<think>${text}</think>`
const row = (...cells: (string | number)[]) => `| ${cells.join(' | ')} |`

/** The last reading of each of the last five days, newest first. */
export function lastBloodPressures(person: Person) {
  // A day without readings gives an empty slice, which `flatMap` drops, so fewer than five may
  // come back. It relies on `readingsOfDay` giving a day's readings oldest first.
  return [0, 1, 2, 3, 4].flatMap(daysAgo => readingsOfDay(person, 'bloodPressure', Date.now() - daysAgo * DAY).slice(-1))
}

function bloodPressureTable(person: Person) {
  // The last cell is the difference of the two pressures: 138/86 gives 52.
  const rows = lastBloodPressures(person).map(({ time, value: { systolic, diastolic } }) =>
    row(clockText(time).slice(5), systolic, diastolic, getBloodPressureStatusText(getBloodPressureStatus(systolic, diastolic)), systolic - diastolic))
  // Without this, a person with no readings would get a table of headings alone.
  if (!rows.length)
    return '最近几天没有您的血压记录，建议从今天起早晚各量一次。'
  // The rows are joined by single newlines, since a blank line would end the Markdown table.
  return paragraphs(
    '下面是您每天最后一次测量的结果，单位是毫米汞柱。',
    [row('测量时间', '收缩压', '舒张压', '评价', '脉压差'), row('---', '---', '---', '---', '---'), ...rows].join('\n'),
  )
}

function bloodPressureAnswer(person: Person) {
  return think('用户想知道高血压要注意什么。先看看最近几天的血压记录，对照收缩压<140，舒张压<90的目标，再从饮食、运动和用药几个方面给出容易做到的建议。') + paragraphs(
    '## 一、您最近的血压',
    bloodPressureTable(person),
    '## 二、日常要注意的事',
    [
      '- **少吃盐：** 每天不超过5克，少吃咸菜和腊肉。',
      '- **常活动：** 每周快走5天，每次半小时左右。',
      '- **按时服药：** 血压正常了也不要自己停药或减量。',
      '- **定时测量：** 先静坐5分钟再量，静息心率以60~100次为宜。',
    ].join('\n'),
    '## 三、什么时候去医院',
    '血压超过180/110，或者出现剧烈头痛、胸闷、说话不清、手脚无力，请马上就医。',
  )
}

/**
 * Two think blocks stand in a row here, so whatever looks for the end of the thinking has to go on
 * to the last `</think>`.
 */
const SLEEP = think('夜里总醒在老年人中很常见。先想想可能的原因，比如起夜、午睡太久、晚上喝茶，还有打鼾憋气。')
  + think('原因理清了。建议要简单好记，还要提醒哪些情况需要看医生。') + paragraphs(
  '年纪大了睡眠变浅，夜里醒一两次、很快又能睡着，不必太担心。',
  '## 可以先这样做',
  ['1. 每天固定时间起床，白天多晒太阳。', '2. 午睡不超过半小时。', '3. 下午不喝浓茶，睡前两小时少喝水。', '4. 醒来不看手机，慢慢放松呼吸。'].join('\n'),
  '## 这些情况请看医生',
  ['- 每周有三晚以上睡不好，已经超过一个月。', '- 打鼾很响，或者夜里被憋醒。'].join('\n'),
)

/** As the model sometimes writes: headings, items and table rows run into each other, and blanks are missing. */
const FRUIT = think('血糖偏高并非不能吃水果，关键是种类、分量和时间。用一张表列出常见的水果。') + [
  '可以吃，关键是选对种类、控制分量。##一、怎么吃',
  '-放在两餐之间吃',
  '-每天不超过200克',
  '-吃完整的水果，不喝果汁',
  '',
  '##二、常见水果',
  '|水果|升糖快慢|一次吃多少||---|---|---||苹果|慢|半个||柚子|慢|两瓣||西瓜|快|一小块|',
  '',
  '三、特别提醒',
  '1.血糖还不稳定时，先用黄瓜和番茄代替。2. 吃完两小时可以测一次血糖。',
].join('\n')

const STEPS = think('步数要因人而异。对老年人来说不必追求一万步，循序渐进、不伤膝盖更重要。') + paragraphs(
  '对多数老年人来说，每天走 **6000~8000步** 就很合适，不必追求一万步。',
  '## 怎么走更好',
  ['- 分成早晚两次，饭后歇半小时再出门。', '- 走到微微出汗、还能说话就够了。', '- 穿软底防滑的鞋，尽量走平路。'].join('\n'),
  '如果膝盖疼、胸闷或头晕，请马上停下来休息。',
)

const MISSED_DOSE = think('漏服降压药要看想起来的时间。最重要的是提醒不能加倍服用。') + paragraphs(
  '要看离下一次服药还有多久，但 **一定不要一次吃两份**。',
  '## 想起来以后',
  ['1. 先量一次血压。', '2. 还没过两次服药间隔的一半，按原来的量补上。', '3. 已经快到下一次了，就不再补，照常吃下一次。'].join('\n'),
  '## 怎样不再漏服',
  ['- 用分好日子的药盒。', '- 在手表上设一个服药提醒。'].join('\n'),
  '不同的药要求不一样，拿不准时请问开药的医生。',
)

/** It comes without thinking. */
const GENERAL_ANSWER = paragraphs(
  '您的问题我收到了。每个人的情况不同，下面几点对大多数人都有帮助。',
  '## 先留意身体的变化',
  ['- 记下不舒服从什么时候开始，每次持续多久。', '- 每天在固定的时间测量血压和心率。', '- 想一想最近有没有换药，饮食和睡眠有没有变化。'].join('\n'),
  '## 把日常生活安排好',
  ['- 三餐规律，少盐少油，多吃蔬菜。', '- 每天散步半小时，量力而行。', '- 按医嘱服药，不要自己加量或停药。'].join('\n'),
  '## 需要帮助的时候',
  '如果不舒服一直不见好转，请联系您的健康管家，或者带上最近的记录去医院。出现胸痛、呼吸困难时，请马上拨打急救电话。',
)

export const BLOOD_PRESSURE_QUESTION = '高血压应该注意什么？'
export const DAMAGED_QUESTION = '血糖偏高能吃水果吗？'
/** Its answer travels as one event that grows. */
export const GROWING_QUESTION = '降压药漏服了要补吗？'

/** The answers that are the same for everyone. */
export const SET_ANSWERS = new Map([
  ['晚上总是醒，怎么办？', SLEEP],
  [DAMAGED_QUESTION, FRUIT],
  ['每天走多少步合适？', STEPS],
  [GROWING_QUESTION, MISSED_DOSE],
])

/**
 * A Map keeps its order of insertion, so the questions come in the order written above, after the
 * one about blood pressure.
 */
export const QUICK_QUESTIONS = [BLOOD_PRESSURE_QUESTION, ...SET_ANSWERS.keys()]

export function answerTo(question: string, person: Person, pictureCount = 0) {
  // The text must match to the letter: a question with one more blank gets the general answer.
  const answer = question === BLOOD_PRESSURE_QUESTION ? bloodPressureAnswer(person) : SET_ANSWERS.get(question) ?? GENERAL_ANSWER
  // The greedy `.*` runs to the last `</think>`, across newlines because of the `s` flag, and `$&`
  // puts that thinking back before the added sentence. The group is optional, so an answer without
  // thinking gets the sentence at its very start.
  return pictureCount ? answer.replace(/^(?:.*<\/think>)?/s, `$&您发来的${pictureCount}张图片我看到了。\n\n`) : answer
}
