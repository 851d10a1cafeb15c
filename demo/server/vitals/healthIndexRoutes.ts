/*
 * Gathers a person's profile, watch, wearing days and newest readings into the one answer behind
 * the health overview. The person is settled first; then monitorRecords and estimateRecords each
 * fill their share of the fields, mostly through newest, which picks the latest reading and lets a
 * callback shape it. A metric without readings comes out as undefined instead of an empty record.
 * Times are sent in seconds.
 */
import type { Person } from '../data/people'
import type { Metric, Reading } from '../data/readings'
import type { Routes } from '../endpoint'
import type { EstimateRecords, HealthMainInfo, MonitorRecords } from '@/domain/vitals/healthIndex'
import { bandOfPressure } from '@/domain/vitals/pressure'
import * as bands from '@/domain/vitals/vitalSignBands'
import { profileOf } from '../data/people'
import { latestDailySteps, minutesAsleep, newestReading, nightsOf, readingsOfDay, wearOf } from '../data/readings'
import { seconds } from '../data/readings/calendar'
import { personShown } from '../family/family'
import { APNOEA_LEVELS, apnoeaLevelOf } from '../sleep/apnoea'
import { metricsOf } from '../sleep/nightAnalysis'
import { PULSE_WAVE_RESULTS } from '../sleep/pulseWave'
import { fourGPowerOf } from '../watch/fourG'
import { ecgsOf } from './ecg'

/**
 * The callback is skipped when there is no reading. It gets the day's readings as a function, so
 * they are only fetched by an answer that calls it.
 */
function newest<M extends Metric, Answer>(person: Person, metric: M, toAnswer: (value: Reading<M>['value'], time: number, sameDay: () => Reading<M>[]) => Answer) {
  const reading = newestReading(person, metric)
  return reading && toAnswer(reading.value, seconds(reading.time), () => readingsOfDay(person, metric, reading.time))
}

function newestNights(person: Person): MonitorRecords {
  const nights = nightsOf(person)
  // Relies on nights being oldest first. The newest night may lack an apnoea grade, so the two
  // records can come from different nights.
  const [night, graded] = [nights, nights.filter(night => metricsOf(night).includes('osa'))].map(list => list.at(-1))
  // The 0 is not sent when no night is graded, as osaData is then left out.
  const level = graded ? apnoeaLevelOf(graded) : 0
  // A level's range runs from its own entry in APNOEA_LEVELS to the next one. The highest level
  // has no next entry, and its maximum is sent as 0.
  return {
    sleepData: night && { sleep: minutesAsleep(night), sleepTime: seconds(night.end) },
    osaData: graded && { osaRiskLevel: level, osaRiskRangeMin: APNOEA_LEVELS[level], osaRiskRangeMax: APNOEA_LEVELS[level + 1] ?? 0, time: seconds(graded.end) },
  }
}

function monitorRecords(person: Person): MonitorRecords {
  // ecgsOf lists the newest first, unlike nightsOf, so the first one is taken.
  const ecg = ecgsOf(person).at(0)
  // Steps ignore the value of the newest reading and send the day's total, using that reading only
  // for its time. The pulse rhythm's measureCount covers the day of its newest reading, which need
  // not be today.
  return {
    hrData: newest(person, 'heartRate', (hr, hrTime) => ({ hr, hrTime, hrMessage: bands.getHeartRateStatusText(bands.getHeartRateStatus(hr)) })),
    soData: newest(person, 'bloodOxygen', (so, soTime) => ({ so, soTime, soMessage: bands.getBloodOxygenStatusText(bands.getBloodOxygenStatus(so)) })),
    tempData: newest(person, 'temperature', (esTemp, tempTime) => ({ esTemp, tempTime, tempMessage: bands.getTemperatureStatusText(bands.getTemperatureStatus(esTemp)) })),
    respiratoryData: newest(person, 'respiration', (respiratory, respiratoryTime) =>
      ({ respiratory, respiratoryTime, respiratoryMessage: bands.getRespirationStatusText(bands.getRespirationStatus(respiratory)) })),
    stepData: newest(person, 'steps', (_, stepTime) => ({ step: latestDailySteps(person)!, stepTime })),
    heartData: ecg && { hrData: ecg.hrData ?? 0, heartTime: seconds(ecg.time) },
    arrhythmiaData: newest(person, 'pulseRhythm', (rhythm, time, sameDay) => ({ measureCount: sameDay().length, measureResult: PULSE_WAVE_RESULTS[rhythm], time })),
    pressureData: newest(person, 'stress', (pressure, time) => ({ pressure, level: bandOfPressure(pressure)!.level, time })),
    hrvData: newest(person, 'hrv', (hrvValue, hrvTime) => ({ hrvValue, hrvTime })),
    ...newestNights(person),
  }
}

function estimateRecords(person: Person): EstimateRecords {
  // Of the blood fats only tc is sent, as the single value of the record.
  return {
    dbpData: newest(person, 'bloodPressure', ({ systolic, diastolic }, DbpTime) =>
      ({ GDbp: systolic, DDbp: diastolic, DbpTime, DbpMessage: bands.getBloodPressureStatusText(bands.getBloodPressureStatus(systolic, diastolic)) })),
    bloodSugarData: newest(person, 'glucose', (bloodsugar, time) => ({ bloodsugar, time, model: 0 })),
    uricAcidData: newest(person, 'uricAcid', (value, time) => ({ value, time, status: 0 })),
    bloodFatData: newest(person, 'bloodFat', ({ tc }, time) => ({ value: tc, time, status: 0 })),
  }
}

export const healthIndex: Routes = {
  'POST customer/index': ({ user, params }): HealthMainInfo => {
    const person = personShown(user, params.id)
    // Days worn without activity are the remainder: 424 days with 400 active ones would give a
    // dormancy of 24.
    const { days, activeDays } = wearOf(person)
    return {
      user: profileOf(person),
      demonstrate: 0,
      watchType: person.watchType,
      deviceType: person.deviceType,
      power: fourGPowerOf(person),
      adorn: { wearCount: days, activeWear: activeDays, dormancy: days - activeDays },
      ...monitorRecords(person),
      ...estimateRecords(person),
    }
  },
}
