import dayjs from 'dayjs'

/** They begin on the same day each year, give or take one. */
const TERMS: [name: string, monthAndDay: string, tip: string][] = [
  ['小寒', '01-05', '少出汗，出门戴好帽子和围巾。'],
  ['大寒', '01-20', '早睡晚起，等太阳出来再晨练。'],
  ['立春', '02-04', '多吃些葱、韭菜，衣服慢慢减。'],
  ['雨水', '02-19', '湿气渐重，少吃生冷和油腻。'],
  ['惊蛰', '03-05', '早晚温差大，护好喉咙和膝盖。'],
  ['春分', '03-20', '饮食寒热搭配，心情放平和。'],
  ['清明', '04-05', '多到户外走走，过敏的人戴好口罩。'],
  ['谷雨', '04-20', '祛湿健脾，可以喝些薏米粥。'],
  ['立夏', '05-05', '中午小睡半小时，养养心气。'],
  ['小满', '05-21', '衣服被褥勤晾晒，防皮肤湿疹。'],
  ['芒种', '06-05', '出汗后先擦干，再慢慢喝温水。'],
  ['夏至', '06-21', '避开正午出门，少贪凉。'],
  ['小暑', '07-07', '空调别低于26℃，出风口不对人。'],
  ['大暑', '07-23', '随身带水，头晕就到阴凉处休息。'],
  ['立秋', '08-07', '少吃西瓜冷饮，护住脾胃。'],
  ['处暑', '08-23', '早睡早起，多吃梨和百合。'],
  ['白露', '09-07', '夜里盖好肚子，早晚添衣。'],
  ['秋分', '09-23', '多喝温水，皮肤干就少洗热水澡。'],
  ['寒露', '10-08', '睡前泡脚，脚暖了全身都暖。'],
  ['霜降', '10-23', '护好胃和关节，少吃凉菜。'],
  ['立冬', '11-07', '可以适当进补，先从粥汤开始。'],
  ['小雪', '11-22', '屋里常通风，多晒太阳。'],
  ['大雪', '12-07', '路滑慢走，早晨别急着起床。'],
  ['冬至', '12-22', '吃口热乎的，早点休息。'],
]

function indexAt(date: dayjs.ConfigType) {
  const day = dayjs(date).format('MM-DD')
  const begun = TERMS.filter(([, begins]) => begins <= day).length
  // The first days of January belong to the last term.
  return (begun || TERMS.length) - 1
}

export const solarTermAt = (date: dayjs.ConfigType) => TERMS[indexAt(date)][0]

/** A year of them, which ends three after the current one: a chart shows the last seven first. */
export function solarTermsAround(date: dayjs.ConfigType) {
  const first = indexAt(date) + 4
  return TERMS.map((_, index) => TERMS[(first + index) % TERMS.length]).map(([name, , tip]) => ({ name, tip }))
}
