/*
 * Sends alarms to a simulated Veepoo watch and back, to check how a kind is kept as a name. Three
 * alarms with different names are stored by plain commands, then read, changed and deleted through
 * `x5Alarms`.
 */
import { expect, it } from 'vitest'
import { AlarmClockType, freeAlarmId } from '@/domain/watch/alarms'
import { WORKDAYS } from '@/domain/watch/timesOfDay'
import { invoke, startWithVeepoo } from '~tests/unit/veepoo'
import { connectAndReport, settled } from '~tests/unit/watches'
import { x5Alarms } from './x5Alarms'

it('keeps an alarm’s kind as its name, and a name of the watch’s own until the kind is chosen anew', async () => {
  startWithVeepoo()
  await connectAndReport()
  const alarmRepeat = { Monday: true, Wednesday: true }
  for (const [alarmId, name] of [[1, '闹钟'], [2, '喝水提醒'], [4, '']] as const)
    await settled(invoke({ method: 'setAlarmClock', params: { alarmId, switch: alarmId === 1, time: `0${alarmId}:30`, alarmRepeat, name } }))

  const stored = () => settled(x5Alarms.read())
  const [own, water, unnamed] = await stored()
  // Sunday comes first, so Monday and Wednesday are at 1 and 3.
  const days = [0, 1, 0, 1, 0, 0, 0]
  expect([own, water, unnamed]).toEqual([
    { id: 1, isOn: true, type: AlarmClockType.General, time: '01:30', days, name: '闹钟' },
    { id: 2, isOn: false, type: AlarmClockType.Water, time: '02:30', days },
    expect.objectContaining({ id: 4, type: AlarmClockType.General }),
  ])

  // This name is no kind's label, so it was read as a name and is written back unchanged. The
  // water alarm came back without one and takes the label of its new kind. The lists can be empty,
  // as this watch stores its alarms one by one.
  await settled(x5Alarms.write({ ...own, isOn: false }, []))
  await settled(x5Alarms.write({ ...water, type: AlarmClockType.Medicine, days: WORKDAYS }, []))
  await settled(x5Alarms.remove(unnamed, []))
  expect((await stored()).map(({ id, isOn, type, name }) => ({ id, isOn, type, name }))).toEqual([
    { id: 1, isOn: false, type: AlarmClockType.General, name: '闹钟' },
    { id: 2, isOn: false, type: AlarmClockType.Medicine, name: undefined },
  ])
  // 1 and 2 are taken, so 3 is the lowest id that is free.
  expect(freeAlarmId(x5Alarms.ids, await stored())).toBe(3)
})
