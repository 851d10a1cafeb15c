import type { CalibrationKindName, ReferenceReading } from './checks'
import { expect, it } from 'vitest'
import { checkReadings, NO_VALUES } from './checks'

const TIMED = { mearsureTime: '2026-03-09 08:30' }
const INCOMPLETE = '数据不完整，请检查后再提交'

function check(kind: CalibrationKindName, ...cards: Partial<ReferenceReading>[]) {
  const readings = cards.map((card, index) => ({ ...NO_VALUES, frequency: `第${'一二三'[index]}次`, mearsureTime: '', tag: '空腹', ...card }))
  const { accepted, complaint, faultyCard } = checkReadings(kind, readings)
  // The form shows the card that it names.
  expect(faultyCard).toBe(/^第.次/.exec(complaint)?.[0] ?? faultyCard)
  return [accepted.map(reading => reading.frequency), complaint]
}

it.each<[CalibrationKindName, Partial<ReferenceReading>, string]>([
  ['dbp', { lowDbp: '80' }, '请选择测量时间'],
  ['dbp', TIMED, '请输入收缩压'],
  ['dbp', { ...TIMED, higthDbp: '300', lowDbp: '.' }, '请输入舒张压'],
  ['dbp', { ...TIMED, higthDbp: '261', lowDbp: '39' }, '如高压值>260则填写260，小于70则填写70'],
  ['dbp', { ...TIMED, higthDbp: '120', lowDbp: '39' }, '如低压值>150则填写150，小于40则填写40'],
  ['dbp', { ...TIMED, higthDbp: '120', lowDbp: '120' }, '收缩压不能低于或者等于舒张压，请核对数值'],
  ['sugar', { bloodsugar: '5' }, '测量时间未填写'],
  ['sugar', { ...TIMED, bloodsugar: '.' }, '测量数据未填写'],
  ['sugar', { ...TIMED, bloodsugar: '33.4' }, '请确认测量数据是否正确，如血糖值>33.3请填写33.3或<2.2请填写2.2'],
  ['bloodFat', { ...TIMED, tc: '4', tg: '1' }, '请填写高密度脂蛋白数值'],
  ['bloodFat', { ...TIMED, tc: '52', tg: '1', hdl: '1', ldl: '2' }, '总胆固醇数值不超过30mmol/L'],
])('%s with %j says %s', (kind, card, message) => {
  expect(check(kind, card)).toEqual([[], `第一次：${message}`])
})

it.each<[CalibrationKindName, Partial<ReferenceReading>, Partial<ReferenceReading>]>([
  ['dbp', { higthDbp: '70', lowDbp: '40' }, { higthDbp: '260', lowDbp: '150' }],
  ['sugar', { bloodsugar: '2.2' }, { bloodsugar: '33.3' }],
  ['uric', { uaValue: '89' }, { uaValue: '1500' }],
  ['bloodFat', { tc: '0', tg: '0', hdl: '0', ldl: '0' }, { tc: '30', tg: '100', hdl: '5', ldl: '30' }],
])('%s accepts its bounds, and skips an empty card', (kind, lowest, highest) => {
  expect(check(kind, { ...TIMED, ...lowest }, {}, { ...TIMED, ...highest })).toEqual([['第一次', '第三次'], ''])
  expect(check(kind, {})).toEqual([[], INCOMPLETE])
})

it('holds a good card back with a faulty one', () => {
  expect(check('sugar', { ...TIMED, bloodsugar: '5' }, TIMED)).toEqual([[], '第二次：测量数据未填写'])
})

it.each([
  [{ uaValue: '88' }, '第一次：尿酸数值范围为89-1500，请核对数值'],
  [{ uaValue: '300' }, '请选择测量时间'],
  [TIMED, '请填写测量值'],
])('leaves out the uric-acid card %j and goes on', (card, message) => {
  expect(check('uric', card, { ...TIMED, uaValue: '300' })).toEqual([['第二次'], message])
  expect(check('uric', card)).toEqual([[], INCOMPLETE])
})
