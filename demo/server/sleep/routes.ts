import type { Person } from '../data/people'
import type { Night } from '../data/readings'
import type { SleepStage } from '../data/readings/sleep'
import type { Routes } from '../endpoint'
import type { SleepNowAnswer } from '@/domain/sleep/nightFigures'
import type { SleepDailySummary } from '@/domain/sleep/sleepStages'
import dayjs from 'dayjs'
import { SleepStageType } from '@/domain/sleep/sleepStages'
import { RecordType } from '@/domain/vitals/metricCodes'
import { minutesAsleep, nightsOf, scoreOfNight } from '../data/readings'
import { clockText, DAY, seconds } from '../data/readings/calendar'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { rewardClockIn } from '../points/clockInRewards'
import { addDiaryEntry } from '../records/diary'
import { enteredSleep } from './enteredSleep'
import { deep, light, segmentsOf } from './watchNight'

const STAGE_TYPES: Record<SleepStage, SleepStageType> = { deep: SleepStageType.Deep, light: SleepStageType.Light, rem: SleepStageType.Rem, awake: SleepStageType.Awake }

/** A night belongs to the day on which it ends. */
const nightOf = (person: Person, midnight: number) => nightsOf(person, midnight, midnight + DAY - 1).at(-1)

const clockTimesOf = ({ start, end }: Pick<Night, 'start' | 'end'>) => ({ sleepStartTime: clockText(start).slice(-5), sleepEndTime: clockText(end).slice(-5) })

export const sleep: Routes = {
  'POST customer/sleep/findNow': ({ user, params }): SleepNowAnswer => {
    const person = personShown(user, params.id)
    const [night, former] = [0, DAY].map(back => nightOf(person, +dayjs(params.date) - back))
    if (!night)
      return { value: [], model: null }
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

  'POST v2/user/healthmanage/report/dailySummary': ({ user, params }): SleepDailySummary | null => {
    const night = nightOf(personShown(user, params.userId), +dayjs(params.date))
    if (!night)
      return null
    const trendList = night.stages.map(part => ({ ...clockTimesOf(part), sleepType: STAGE_TYPES[part.stage], sleepLen: seconds(part.end - part.start) }))
    return { ...clockTimesOf(night), trendList }
  },

  'POST customer/healthData/addHealthSleep': ({ user, params: { userId, upType, star, startTime, endTime } }) => {
    if (!dayjs(startTime).isBefore(endTime))
      refuse('开始时间需要早于结束时间')
    addDiaryEntry(personShown(user, userId), { ...enteredSleep(+dayjs(startTime), +dayjs(endTime), Number(star)), createdAt: Date.now(), source: upType })
    rewardClockIn(user, RecordType.Sleep)
  },
}
