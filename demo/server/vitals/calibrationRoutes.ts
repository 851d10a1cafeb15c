/*
 * Serves the calibration of four metrics, each with the same four operations: finding the watch
 * estimate nearest to a time, submitting reference readings, listing them and deleting them. One
 * factory function per operation builds the handlers, and the route table at the end binds them to
 * a metric and its field names. Handlers look up the person through personShown before they answer
 * or change anything. Submitting, listing and deleting share the calibrations table, whose rows
 * are told apart by person and metric.
 */
import type { Person } from '../data/people'
import type { Values } from '../data/readings/metrics'
import type { Call, Routes } from '../endpoint'
import type { CalibratedMetric } from './calibrations'
import type { CalibrationRecord, WatchEstimate } from '@/domain/vitals/calibration'
import dayjs from 'dayjs'
import { RecordSource } from '@/domain/records/records'
import { watchReadingsOf } from '../data/readings'
import { clockText, HOUR } from '../data/readings/calendar'
import { pageOf, refuse } from '../endpoint'
import { personShown } from '../family/family'
import { completeTask } from '../points/tasks'
import { nextId } from '../state'
import { calibrations, secondText } from './calibrations'

/** A reading further away than this says nothing about the time asked for. */
const NEAR = 2 * HOUR

/**
 * The number handed to completeTask once readings of that metric are stored.
 */
const TASKS = { bloodPressure: 10, glucose: 11, bloodFat: 12, uricAcid: 13 }

/**
 * Looks two hours to either side of the time asked for and takes the closest reading: for 10:00,
 * one at 10:30 wins over one at 09:10. answerOf puts it into the field names that the metric's
 * page expects.
 */
function nearestEstimate<M extends CalibratedMetric>(metric: M, answerOf: (value: Values[M], time: string) => WatchEstimate) {
  return ({ user, params }: Call<Person>) => {
    const asked = +dayjs(params.bpTime)
    const [nearest] = watchReadingsOf(personShown(user, params.userId), metric, asked - NEAR, asked + NEAR)
      .sort((a, b) => Math.abs(a.time - asked) - Math.abs(b.time - asked))
    // A time in the future gets null, even if a reading lies within the two hours before it.
    return nearest && asked <= Date.now() ? answerOf(nearest.value, clockText(nearest.time)) : null
  }
}

/**
 * Number turns blank text into 0, so blanks are caught by trim first. '5.6' gives 5.6 and '0'
 * passes, while a missing value or 'abc' is refused.
 */
const figure = (text: string) => text?.trim() && Number.isFinite(Number(text)) ? Number(text) : refuse('请填写测量值')

function submission(metric: CalibratedMetric, listName: string, readingOf: (item: Record<string, string>) => Partial<CalibrationRecord>) {
  return ({ user, params }: Call<Person>) => {
    const person = personShown(user, params.targetUserId)
    // All items are converted before the first is stored, so one bad figure refuses the whole
    // upload and leaves the table as it was. A missing or empty list is refused too.
    const readings: Partial<CalibrationRecord>[] = params[listName]?.length ? params[listName].map(readingOf) : refuse('请填写测量值')
    // The comparison is by object identity, so an upload counts as Own only if personShown hands
    // back the very object in user.
    const upload = { upType: person === user ? RecordSource.Own : RecordSource.Family, upName: user.name, createTime: secondText(Date.now()) }
    // Pushed one by one, because nextId has to see the row before.
    for (const reading of readings)
      calibrations.push({ ...reading, ...upload, id: nextId(calibrations), userId: person.id, metric })
    // Credited to the one who uploaded, who may be a relative of the person measured.
    completeTask(user, TASKS[metric])
  }
}

function list(metric: CalibratedMetric) {
  return ({ user, params }: Call<Person>) => {
    const person = personShown(user, params.userId)
    const rows = calibrations.filter(row => row.userId === person.id && row.metric === metric)
    // filter has made a new array, so sorting leaves the table's own order alone. The times have a
    // fixed width and compare correctly as text. Rows of one upload share their createTime, so the
    // higher id goes first.
    return pageOf(rows.sort((a, b) => b.createTime.localeCompare(a.createTime) || b.id - a.id), params)
  }
}

function deletion(metric: CalibratedMetric) {
  return ({ user, params }: Call<Person>) => {
    // All are checked before the first one goes.
    const doomed = String(params.ids).split(',').map(id => calibrations.find(row => row.id === Number(id) && row.metric === metric) ?? refuse('该记录不存在'))
    // An id does not tell whose row it is, so the owner of each row is checked as well.
    doomed.forEach(row => personShown(user, row.userId))
    // The Set matters when an id is sent twice, as in '3,3': the second indexOf would give -1, and
    // splice would then remove the last row of the table.
    new Set(doomed).forEach(row => calibrations.splice(calibrations.indexOf(row), 1))
  }
}

export const calibration: Routes = {
  'POST customer/watchDbp/lastCalibrationList': nearestEstimate('bloodPressure', ({ systolic, diastolic }, monitorTime) => ({ gdbp: systolic, ddbp: diastolic, monitorTime })),
  'POST customer/bloodsugar/lastCalibrationList': nearestEstimate('glucose', (bloodsugar, monitorTime) => ({ bloodsugar, monitorTime })),
  'POST customer/uricAcid/lastCalibrationList': nearestEstimate('uricAcid', (uaValue, time) => ({ uaValue, time })),
  'POST customer/bloodfat/lastCalibrationList': nearestEstimate('bloodFat', (fats, time) => ({ ...fats, time })),

  'POST v2/user/calibration/dbpCalibration': submission('bloodPressure', 'calibrations', ({ hsbp, hdbp, bpTime }) => ({ highDbp: figure(hsbp), lowDbp: figure(hdbp), bpTime })),
  'POST v2/user/calibration/bloodSugarCalibration': submission('glucose', 'bloodsugarModels', ({ bloodsugar, tag, hour }) => ({ bloodsugar: figure(bloodsugar), tag, time: hour })),
  'POST v2/user/calibration/uricAcidCalibration': submission('uricAcid', 'list', ({ uaValue, bpTime }) => ({ uaValue: figure(uaValue), bpTime })),
  'POST v2/user/calibration/bloodFatCalibration': submission('bloodFat', 'list', ({ tc, tg, hdl, ldl, bpTime }) => ({ tc: figure(tc), tg: figure(tg), hdl: figure(hdl), ldl: figure(ldl), bpTime })),

  'POST customer/watchDbp/getDbpCalibrationRecord': list('bloodPressure'),
  'POST customer/bloodsugar/getBloodCalibrationRecord': list('glucose'),
  'POST customer/uricAcid/calibrationList': list('uricAcid'),
  'POST customer/bloodfat/calibrationList': list('bloodFat'),

  'POST customer/watchDbp/deleteDbpCalibration': deletion('bloodPressure'),
  'POST customer/bloodsugar/deleteBloodCalibration': deletion('glucose'),
  'GET customer/uricAcid/delete': deletion('uricAcid'),
  'GET customer/bloodfat/delete': deletion('bloodFat'),
}
