// The explanations that several watches' pages show.

export interface Note {
  title: string
  /**
   * May hold line breaks, as the exercise goal's does.
   */
  text: string
}

export const SEDENTARY_TEXT = '长时间久坐会影响消化系统，压迫坐骨神经，引起下肢血运不通，导致供血不足，所以请尽量避免长时间久坐，经常起身活动。'
export const DRINKING_TEXT = '摄入适量的水分有利于人体内的新陈代谢，维持体内体温，促进排汗排尿，同时可以提高呼吸道黏膜湿润程度。'
/**
 * States the same limit of 100 beats as `TACHYCARDIA_NOTE`, so the two texts have to change
 * together.
 */
export const TACHYCARDIA_TEXT = '非活动状态下成年人每分钟心率超过100次/分钟称为心动过速。当心动过速伴有心慌、胸闷、胸痛、呼吸困难或晕厥等症状时，建议及时就医。'
export const HEART_RATE_RANGE_TEXT = '开启后，心率超过设定范围时设备将进行提醒。'
export const QUIET_HOURS_TIP = '温馨提示：勿扰模式时间范围内，手表不会进行预警震动提醒，可前往设置勿扰模式。'

/**
 * Title and range. The ranges follow each other in steps of 0.1 °C: one ends at 38, the next
 * begins at 38.1.
 */
const FEVERS = [
  ['低热风险提醒', '体温在≤38°C且≥37.3°C'],
  ['中热风险提醒', '体温在≤39°C且≥38.1°C'],
  ['高热风险提醒', '体温在≤41°C且≥39.1°C'],
  ['超高热风险提醒', '体温在≥41.1°C'],
]

/**
 * The first entry becomes '体温在≤38°C且≥37.3°C范围内波动较大时触发预警'. The X3 has its own notes because this
 * ending speaks of fluctuation.
 */
export const TEMPERATURE_NOTES: Note[] = FEVERS.map(([title, range]) => ({ title, text: `${range}范围内波动较大时触发预警` }))

/** The X3 warns from 38.1 °C on, however steady the temperature. */
export const X3_TEMPERATURE_NOTES: Note[] = [
  { title: '中热风险提醒', text: '体温在≤39°C且≥38.1°C范围内触发预警' },
  { title: '高热风险提醒', text: '体温在≤41°C且≥39.1°C范围内触发预警' },
  { title: '超高热风险提醒', text: '体温在≥41.1°C触发预警' },
]

/** Only a Huawei watch lets the user choose the limit. */
export function bloodOxygenNotes(lowLimit = 89): Note[] {
  // The default of 89 continues right below the first note's fixed range of 90 to 94; `lowLimit`
  // changes the second text alone.
  return [
    { title: '供氧不足风险提醒', text: '血氧在≤94%且≥90%范围内波动较大时触发预警' },
    { title: '低血氧症风险提醒', text: `血氧在≤${lowLimit}%范围内波动较大时触发预警` },
  ]
}

export const TACHYCARDIA_NOTE: Note = {
  title: '心动过速说明',
  text: '非活动状态下成年人每分钟心率超过100次称为心动过速，分为生理性和病理性两种。跑步、饮酒、重体力劳动及情绪激动时的心率加快为生理性心动过速；发热、贫血、甲状腺功能亢进、疼痛、缺氧、心力衰竭和心肌病等引起的心率加快为病理性心动过速。生理性心动过速大多可自行恢复；当伴有心慌、胸闷、胸痛、呼吸困难或晕厥等症状时，建议及时就医。',
}

export const BRADYCARDIA_NOTE: Note = {
  title: '心动过缓说明',
  text: '成年人在安静清醒状态下每分钟心率低于60次称为心动过缓，可见于运动员、经常锻炼的人、老年人以及正常睡眠时。病态窦房结综合征、窦性停搏、窦房传导阻滞和房室传导阻滞等也会引起心动过缓。当伴有头晕、乏力、心悸、胸闷气短、晕厥或阿斯综合征发作等症状时，建议及时就医。',
}

/**
 * By the rule in this text, an age of 40 gives a maximum of 180 beats.
 */
export const EXERCISE_HEART_RATE_NOTE: Note = {
  title: '运动实时心率区间',
  text: '运动时关注心率所在的区间，可以提高锻炼效果，降低运动风险。心率区间按最大心率的百分比划分，最大心率默认为220减去年龄。',
}

/**
 * One string with '\n' between the points, so whatever shows it has to keep line breaks.
 */
export const EXERCISE_GOAL_NOTE: Note = {
  title: '每日运动目标说明',
  text: [
    '1、每日运动目标是根据您的身体状况，为您定制的运动量。',
    '2、您可以通过健步、跑步、骑行等各类适合您自身的运动方式，来累计当日的运动量。',
    '3、在您完成目标后，会通过手表震动提醒的方式通知您今日的运动量已达标。',
  ].join('\n'),
}
