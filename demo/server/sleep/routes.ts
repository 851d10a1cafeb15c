/*
 * Answers the sleep requests of the app: single nights, trends, apnoea, pulse waves, and nights
 * entered by hand. Each handler first resolves the requested id with `personShown` and works on
 * that person, not on the user who asks. The views of a day then look up its night with `nightOf`,
 * which takes the last one ending on that day, and hand it to the analysis modules. A day without
 * a night is answered with null or an empty list, not with an error.
 */
import type { Person } from '../data/people'
import type { Night } from '../data/readings'
import type { Routes } from '../endpoint'
import type { SleepNowAnswer } from '@/domain/sleep/nightFigures'
import type { OsaDayRecord, PulseWaveDay, SleepDaySummary, SleepHrMetrics } from '@/domain/sleep/sleepAnswers'
import dayjs from 'dayjs'
import { RecordType } from '@/domain/vitals/metricCodes'
import { minutesAsleep, nightsOf, readingsOfDay, scoreOfNight } from '../data/readings'
import { DAY } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { rewardClockIn } from '../points/clockInRewards'
import { addDiaryEntry } from '../records/diary'
import { APNOEA_NAMES, apnoeaLevelOf } from './apnoea'
import { daySummaryOf } from './daySummary'
import { enteredSleep } from './enteredSleep'
import { metricsOf } from './nightAnalysis'
import { nightVitalsOf } from './nightVitals'
import { PULSE_WAVE_RESULTS } from './pulseWave'
import { sleepTrendOf } from './sleepTrend'
import { deep, light, segmentsOf } from './watchNight'

/** A night belongs to the day on which it ends. */
const nightOf = (person: Person, midnight: number) => nightsOf(person, midnight, midnight + DAY - 1).at(-1)

export const sleep: Routes = {
  'POST customer/sleep/findNow': ({ user, params }): SleepNowAnswer => {
    const person = personShown(user, params.id)
    // The night of the requested day and the one of the day before, for comparison. Either can be
    // undefined.
    const [night, former] = [0, DAY].map(back => nightOf(person, +dayjs(params.date) - back))
    if (!night)
      return { value: [], model: null }
    // Without a former night the change is 0. With 427 minutes after 400 it is 27.
    const changeOf = (minutesOf: (night: Night) => number) => former ? minutesOf(night) - minutesOf(former) : 0
    return {
      value: segmentsOf(night),
      model: { deepSleepTotal: deep(night), lightSleepTotal: light(night) },
      score: scoreOfNight(night),
      sleepTotalDiff: changeOf(minutesAsleep),
      deepSleepDiff: changeOf(deep),
      lightSleepDiff: changeOf(light),
    }
  },

  'POST v2/user/healthmanage/report/dailySummary': ({ user, params }): SleepDaySummary | null => {
    const person = personShown(user, params.userId)
    const night = nightOf(person, +dayjs(params.date))
    // Null tells the client that no night ended on this day.
    return night ? daySummaryOf(person, night) : null
  },

  'POST v2/user/healthmanage/sleepmanage/daily/metric': ({ user, params }): SleepHrMetrics | null => {
    const person = personShown(user, params.userId)
    const night = nightOf(person, +dayjs(params.date))
    return night ? nightVitalsOf(person, night) : null
  },

  'POST v2/user/healthmanage/sleepmanage/getSleepStats': ({ user, params: { userId, dateType, startTime, endTime } }) =>
    sleepTrendOf(personShown(user, userId), dateType, startTime, endTime),

  'POST customer/osa/queryByDate': ({ user, params }): OsaDayRecord[] => {
    const night = nightOf(personShown(user, params.id), +dayjs(params.date))
    // A night without the `osa` metric is answered like a missing one. Otherwise the list holds a
    // single record, whose level is also the index of its name.
    return night && metricsOf(night).includes('osa') ? [{ osaRiskLevel: apnoeaLevelOf(night), osaRiskDesc: APNOEA_NAMES[apnoeaLevelOf(night)] }] : []
  },

  'POST customer/arrhythmia/queryByDate': ({ user, params }): PulseWaveDay | null => {
    // Takes the readings of the whole day without looking for a night, so a day can have pulse
    // waves and no sleep.
    const waves = readingsOfDay(personShown(user, params.id), 'pulseRhythm', +dayjs(params.date))
    return waves.length ? { dataList: waves.map(({ time, value }) => ({ ts: time, measureResult: PULSE_WAVE_RESULTS[value] })) } : null
  },

  'POST customer/healthData/addHealthSleep': ({ user, params: { userId, upType, star, startTime, endTime } }) => {
    // Equal times are refused too, and so is a time that can't be parsed, as the comparison is
    // then false.
    if (!dayjs(startTime).isBefore(endTime))
      refuse('开始时间需要早于结束时间')
    // The entry is filed under the end of the sleep, while `createdAt` records when it was made.
    // `Number` is needed for the stars because they are stored as a number within JSON.
    addDiaryEntry(personShown(user, userId), { ...enteredSleep(+dayjs(startTime), +dayjs(endTime), Number(star)), createdAt: Date.now(), source: upType })
    // The reward goes to the signed-in user, even when the entry is for another person. It comes
    // last, so an entry that fails earns nothing.
    rewardClockIn(user, RecordType.Sleep)
  },
}
