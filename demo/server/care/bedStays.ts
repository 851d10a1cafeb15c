// What the bed monitor saw: the same nights as the sleeper's watch, and a nap on Sundays.
import type { Person } from '../data/people'
import type { Night } from '../data/readings'
import type { Life } from '../data/readings/lives'
import type { ElderlySleepStageBlock } from '@/domain/care/sleepReport'
import { ElderlySleepStage } from '@/domain/care/sleepReport'
import { randomFor } from '../data/random'
import { minutesToFallAsleep, nightsOf, scoreOfNight } from '../data/readings'
import { isSunday, MINUTE, seconds, timeOn } from '../data/readings/calendar'
import { lifeOf } from '../data/readings/lives'
import { metrics } from '../data/readings/metrics'
import { momentsOn } from '../data/readings/moment'

/** A movement of this strength is a turn. */
export const TURN = 30

/** Whoever lies awake this long gets up. */
const GETS_UP_AFTER = 6 * MINUTE

/**
 * One day in nine. On such a day bedStaysOn reports nothing, not even a Sunday's nap.
 */
const sleepsElsewhere = (day: number) => day % 9 === 5

/**
 * An hour from 13:00: light until 13:24, deep until 13:39, then light until 14:00. The stages must
 * join without gaps, since blocksOf takes only their ends.
 */
function napOn(day: number): Night {
  const [start, deep, light, end] = [13, 13.4, 13.65, 14].map(hour => timeOn(day, hour))
  return { start, end, apnoeaIndex: 0, stages: [{ stage: 'light', start, end: deep }, { stage: 'deep', start: deep, end: light }, { stage: 'light', start: light, end }] }
}

/** The monitor can't tell dreams from light sleep. */
function blocksOf(sleep: Night, goBed: number, leaveBed: number) {
  // Covers the whole time from goBed to leaveBed without gaps, as each block starts where the one
  // before it ended.
  const blocks: ElderlySleepStageBlock[] = []
  // Lengthens the last block when the type stays the same, so two neighbouring stages that both
  // count as light become one block. The very first block starts at goBed.
  function add(type: ElderlySleepStage, end: number) {
    const last = blocks.at(-1)
    if (last?.type === type)
      last.endTime = seconds(end)
    else
      blocks.push({ type, startTime: last?.endTime ?? seconds(goBed), endTime: seconds(end) })
  }
  // The time it takes to fall asleep counts as lying awake.
  add(ElderlySleepStage.Awake, sleep.start)
  for (const { stage, start, end } of sleep.stages) {
    // Five minutes awake stay Awake; six or more leave the bed empty.
    if (stage === 'awake')
      add(end - start < GETS_UP_AFTER ? ElderlySleepStage.Awake : ElderlySleepStage.Nobody, end)
    else
      add(stage === 'deep' ? ElderlySleepStage.Deep : ElderlySleepStage.Light, end)
  }
  // From the end of the sleep until getting up the sleeper lies awake.
  add(ElderlySleepStage.Awake, leaveBed)
  return blocks
}

function stayOf(life: Life, day: number, sleep: Night) {
  // The start of the sleep is one of the keys, so that a Sunday's night and nap draw their own
  // numbers.
  const random = randomFor(life.id, 'bed', sleep.start)
  const goBed = sleep.start - minutesToFallAsleep(life.id, sleep) * MINUTE
  const leaveBed = sleep.end + random.between(3, 12) * MINUTE
  const blocks = blocksOf(sleep, goBed, leaveBed)
  // In seconds, because the blocks hold seconds while goBed and leaveBed here are still
  // milliseconds.
  const timeIn = (stage: ElderlySleepStage) => blocks.reduce((sum, { type, startTime, endTime }) => type === stage ? sum + endTime - startTime : sum, 0)

  const momentAt = momentsOn(life, day)
  // One moment for each full minute in bed; a fraction of a minute at the end is dropped. Effort
  // and rest are overwritten with those of someone lying down, whatever the moment of the day
  // says, which matters for the nap.
  const moments = Array.from({ length: (leaveBed - goBed) / MINUTE }, (_, minute) => ({ ...momentAt(goBed + minute * MINUTE), effort: 0, rest: 1 }))
  const samples = (valueAt: (moment: typeof moments[number]) => number) => moments.map(moment => ({ time: seconds(moment.time), value: valueAt(moment) }))

  // In bodyMovementList about one minute in twenty outside deep sleep gets a strength of TURN or
  // more. The other minutes stay at 6 or below, so comparing with TURN is enough to count the
  // turns.
  return {
    goBed: seconds(goBed),
    leaveBed: seconds(leaveBed),
    sleepStart: seconds(sleep.start),
    sleepEnd: seconds(sleep.end),
    evaluation: scoreOfNight(sleep),
    deepTime: timeIn(ElderlySleepStage.Deep),
    lightTime: timeIn(ElderlySleepStage.Light),
    soberTime: timeIn(ElderlySleepStage.Awake),
    noBodyTime: timeIn(ElderlySleepStage.Nobody),
    sleepDataList: blocks,
    heartRateList: samples(metrics.heartRate.valueAt),
    respList: samples(metrics.respiration.valueAt),
    bodyMovementList: samples(({ stage }) => stage !== 'deep' && random.chance(0.05) ? random.between(TURN, 80) : random.between(0, 6)),
  }
}

export type BedStay = ReturnType<typeof stayOf>

/** The stays that have ended on a day, the night first. */
export function bedStaysOn(person: Person, day: number) {
  const life = lifeOf(person)
  // The span stops a millisecond short of the next day, so that neighbouring days don't overlap.
  const nights = nightsOf(person, timeOn(day), timeOn(day + 1) - 1)
  // A day without a night has no nap either.
  if (!life || !nights.length || sleepsElsewhere(day))
    return []
  // A stay appears only once the sleeper has left the bed. The nap ends at 14:00 and is followed
  // by 3 to 12 minutes awake, so it can't show up before 14:03.
  return [...nights, ...isSunday(day) ? [napOn(day)] : []].map(sleep => stayOf(life, day, sleep)).filter(stay => stay.leaveBed <= seconds(Date.now()))
}
