/*
 * Checks how loosely typed sensor records turn into pictures, actions, sections and settings.
 */
import { expect, it } from 'vitest'
import { alarmSwitchesOf, sensorSections, sensorTraits, sosParamsOf } from './sensors'

// The bedside SOS matches two kinds: its name gives the picture and the MAC line, its type 1 the
// MAC label and the monitor's actions.
it.each([
  ['门磁', undefined, 'mrncidetail.png', 'IMEI', false, ['alarms']],
  ['插座', 0, undefined, '', false, ['alarms']],
  ['床头SOS', 1, 'sosdetail.png', 'MAC', true, ['alarms', 'live', 'sleep']],
  ['按钮', '3', 'sosdetail.png', 'IMEI', true, ['alarms', 'sos']],
  ['浴室', 2, 'haomidetail.png', 'MAC', false, ['alarms']],
  ['防摔倒', 6, 'shuijindetail.png', 'MAC', false, ['alarms']],
])('knows the sensor %s of type %j', (deviceName, type, picture, idKind, hasMacLine, actions) => {
  expect(sensorTraits({ deviceName, type })).toEqual({ picture, idKind, hasMacLine, actions })
})

// A door word outranks a water word in the picture. The text '1' is no group, since groups are
// compared strictly, and 9 is unknown.
it('lists only the purposes that have a sensor, in their own order', () => {
  const sensors = [['水浸门磁', 4], ['烟感', 3], ['燃气', 4], ['生命', '1'], ['插座', 9]] as [string, number][]
  const sections = sensorSections(sensors.map(([deviceName, groupType], id) => ({ id, deviceName, groupType, deviceCode: '' })))
  expect(sections.map(({ title, cards }) => [title, ...cards.map(card => card.picture)])).toEqual([['求助', 'sos.png'], ['环境', 'menci.png', 'jiayongran.png']])
})

it('takes only a 1 for a switch that is on, and only a list for switches', () => {
  expect(alarmSwitchesOf([{ value: '1' }, { value: 2 }, {}]).map(alarm => alarm.value)).toEqual([1, 0, 0])
  expect([{ key: 'fall' }, undefined].flatMap(alarmSwitchesOf)).toEqual([])
})

// An empty place between commas keeps its position, so 119 stays the third contact. A setting that
// is not a list gives five empty strings.
it.each([
  [[{ value: '110,120' }], ['110', '120', '', '', '']],
  [[{ value: '110,,119' }, { value: ',120' }], ['110', '', '119', '', '120']],
  [{ value: '110' }, ['', '', '', '', '']],
])('reads the SOS numbers of %j', (setting, numbers) => {
  expect(Object.values(sosParamsOf(setting))).toEqual(numbers)
})
