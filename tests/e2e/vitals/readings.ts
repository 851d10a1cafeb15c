import { keepUploaded } from '~demo/server/data/readings/uploaded'

/** Normal readings of this moment. Without them a person's day is empty just after midnight, and his year at New Year. */
export function giveReadingsNow(personId: number) {
  const time = Date.now()
  keepUploaded({ personId, deviceId: 'test', dataType: 'test' }, [
    { type: 'heartRate', time, value: 70 },
    { type: 'bloodPressure', time, value: { systolic: 125, diastolic: 80 } },
    { type: 'glucose', time, value: 5.6 },
    { type: 'bloodFat', time, value: { tc: 4.5, tg: 1.2, hdl: 1.3, ldl: 2.6 } },
  ])
}
