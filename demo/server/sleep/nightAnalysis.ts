// What the back end makes of a night. The day, the trend and the reports all take its figures and grades from here.
import type { Person } from '../data/people'
import type { Night } from '../data/readings'
import type { SleepMetric } from '@/domain/sleep/sleepAnswers'
import type { SleepStageItem } from '@/domain/sleep/sleepStages'
import { SleepStageType } from '@/domain/sleep/sleepStages'
import { colors } from '@/theme'
import { getAge } from '@/utils/DateUtils'
import { minutesAsleep, minutesIn, minutesToFallAsleep, scoreOfNight } from '../data/readings'
import { clockText, MINUTE } from '../data/readings/calendar'

export interface Grade {
  status: string
  color: string
}

/** What is normal, and what lies below and above it. */
interface Scale {
  range: readonly [min: number, max: number]
  low?: string
  high: string
}

export const NORMAL: Grade = { status: '正常', color: colors.good.DEFAULT }

export function gradeOn({ range: [min, max], low = '偏低', high }: Scale, value: number): Grade {
  return value < min ? { status: low, color: colors.low.DEFAULT } : value > max ? { status: high, color: colors.caution.DEFAULT } : NORMAL
}

/** Minutes, but for the shares, which are percent of the night. */
export function sleepScalesOf({ birthday }: Person) {
  const age = getAge(birthday!)
  const [isYoung, isOld] = [age <= 25, age >= 65]
  return {
    asleep: { range: isYoung ? [420, 600] : isOld ? [360, 420] : [420, 480], low: '偏短', high: '偏长' },
    deepShare: { range: [6, isYoung ? 25 : 20], high: '偏高' },
    remShare: { range: [0, isYoung || isOld ? 40 : 30], high: '偏高' },
    awake: { range: [0, isOld ? 30 : 20], high: '偏长' },
    awakenings: { range: [0, 2], high: '偏多' },
    fallingAsleep: { range: [0, 30], high: '偏长' },
  } satisfies Record<string, Scale>
}

type SleepFigures = Record<keyof ReturnType<typeof sleepScalesOf> | 'score' | 'deep' | 'rem' | 'light' | 'lightShare' | 'awakeShare', number>

const ALL_METRICS: SleepMetric[] = ['rem', 'sleep', 'osa', 'hrv']
/** By the day of the month on which the night ends. */
const INCOMPLETE_NIGHTS: Record<string, SleepMetric[]> = { 10: ['sleep', 'osa', 'hrv'], 11: ['rem', 'osa', 'hrv'], 12: ['rem', 'sleep'], 13: [] }

export const metricsOf = ({ end }: Night) => INCOMPLETE_NIGHTS[clockText(end).slice(8, 10)] ?? ALL_METRICS

export function figuresOf(person: Person, night: Night): SleepFigures {
  const shareOf = (minutes: number) => Math.round(100 * minutes * MINUTE / (night.end - night.start))
  const [deep, dreams] = [minutesIn(night, 'deep'), minutesIn(night, 'rem')]
  const rem = metricsOf(night).includes('rem') ? dreams : 0
  const [asleep, awake] = [minutesAsleep(night), minutesIn(night, 'awake')]
  const [deepShare, remShare, awakeShare] = [deep, rem, awake].map(shareOf)
  return {
    score: scoreOfNight(night),
    asleep,
    deep,
    deepShare,
    rem,
    remShare,
    light: asleep - deep - rem,
    // The four shares make up the whole.
    lightShare: 100 - deepShare - remShare - awakeShare,
    awake,
    awakeShare,
    awakenings: night.stages.filter(({ stage }) => stage === 'awake').length,
    fallingAsleep: minutesToFallAsleep(person.id, night),
  }
}

export const clockTimesOf = ({ start, end }: Pick<Night, 'start' | 'end'>) => ({ sleepStartTime: clockText(start).slice(-5), sleepEndTime: clockText(end).slice(-5) })

const STAGE_TYPES = { deep: SleepStageType.Deep, light: SleepStageType.Light, rem: SleepStageType.Rem, awake: SleepStageType.Awake }

/** Where dreams are not told from light sleep, a stretch of both is one stage. */
export function stageListOf(night: Night): SleepStageItem[] {
  const tellsDreams = metricsOf(night).includes('rem')
  const stages: Night['stages'] = []
  for (const { stage, start, end } of night.stages) {
    const told = stage === 'rem' && !tellsDreams ? 'light' : stage
    const last = stages.at(-1)
    if (last?.stage === told)
      stages[stages.length - 1] = { ...last, end }
    else
      stages.push({ stage: told, start, end })
  }
  return stages.map(part => ({ ...clockTimesOf(part), sleepType: STAGE_TYPES[part.stage], sleepLen: (part.end - part.start) / 1000 }))
}

/** 427 minutes as 7.12 hours, which is exact to the minute. */
export const inHours = (minutes: number) => Number((minutes / 60).toFixed(2))

/** `graded('deepSleep', grade)` is the pair `deepSleepStatus` and `deepSleepStatusColor`. */
export function graded<Name extends string>(name: Name, { status, color }: Grade) {
  return { [`${name}Status`]: status, [`${name}StatusColor`]: color } as Record<`${Name}Status` | `${Name}StatusColor`, string>
}
