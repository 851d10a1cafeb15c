/*
 * Makes up a sensor's log at each request from its id, its alarms and the number of the day, so no
 * events are stored.
 */
import type { Sensor } from './sensors'
import type { ElderlyPushLog } from '@/domain/care/sensors'
import { randomFor } from '../data/random'
import { dayOf, MINUTE, timeOn } from '../data/readings/calendar'
import { timeText } from '../records/recordAnswer'

/**
 * The device list finds a sensor's last times on and off the network by these names.
 */
export const [ONLINE, OFFLINE] = ['设备上线', '设备离线']

/** What was pushed for a sensor until yesterday, newest first: short losses of the network, and now and then an alarm. */
export function logOf({ id, deviceName, alarms, isOffline }: Sensor): ElderlyPushLog[] {
  const today = dayOf(Date.now())
  // An offline sensor warned of its battery yesterday at 8:12 and was lost at 21:24.
  const events: [time: number, typeName: string][] = isOffline ? [[timeOn(today - 1, 21.4), OFFLINE], [timeOn(today - 1, 8.2), '低电量报警']] : []
  // Counts backwards to keep the newest first.
  for (let day = today - 2; day > today - 140; day--) {
    const random = randomFor(id, 'log', day)
    const time = timeOn(day, random.around(12, 11)) + random.between(0, 59) * 1000
    // One day in fourteen, set by the id: for 701 the remainder is 1. ONLINE comes first because
    // it happened later.
    if (day % 14 === id % 14)
      events.push([time + random.between(2, 20) * MINUTE, ONLINE], [time, OFFLINE])
    else if (random.chance(0.06))
      events.push([time, random.pick(alarms).name])
  }
  return events.map(([time, typeName]) => ({ deviceName, createTime: timeText(time), typeName }))
}
