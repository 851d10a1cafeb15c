/*
 * Checks the generated readings, nights, meals and exercise of four demo people under a fake
 * clock. The first group moves the clock and expects the past to stay the same and nothing to lie
 * in the future. The second holds the values to ranges and to the links between them, such as
 * sleep with a slow heart. The expectations depend on `NOW` and on the weights in the formulas, so
 * a change to either can move a value over a bound.
 */
import type { Metric } from '.'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { RecordSource } from '@/domain/records/records'
import { exerciseOf, mealsOf, minutesAsleep, minutesIn, newestReading, nightsOf, readingsOf, readingsOfDay, watchReadingsOf } from '.'
import { DAUGHTER, FATHER, MOTHER, personById, UNCLE } from '../people'
import { DAY, HOUR, MINUTE, NOT_YET_UPLOADED } from './calendar'
import { metrics } from './metrics'

/**
 * The fixed offset makes the instants independent of the time zone of the machine that runs the
 * tests.
 */
const at = (text: string) => Date.parse(`${text}+08:00`)
const NOW = at('2026-05-12T15:04')
const [father, mother, daughter, uncle] = [FATHER, MOTHER, DAUGHTER, UNCLE].map(personById)
const allMetrics = Object.keys(metrics) as Metric[]

const valuesOf = <M extends Metric>(...args: Parameters<typeof readingsOf<M>>) => readingsOf(...args).map(({ value }) => value)
/**
 * An empty list gives NaN, which fails the comparisons below, so missing readings do not pass
 * unnoticed.
 */
const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length
const shareOf = <Value>(values: Value[], holds: (value: Value) => boolean) => values.filter(holds).length / values.length

beforeEach(() => {
  // Set anew before each test, because some tests advance the clock and the next must start from
  // `NOW` again.
  vi.useFakeTimers({ now: NOW })
})

describe('the passing of time', () => {
  it('tells the same past whenever, and in whatever pieces, it is asked', () => {
    // The cut at three in the morning falls within the usual hours of sleep, where a night could
    // be split or told twice. The end leaves out what the watch has not uploaded yet.
    const [from, cut, to] = [NOW - 3 * DAY, at('2026-05-11T03:00'), NOW - NOT_YET_UPLOADED]
    const past = (from: number, to: number) => [
      ...allMetrics.map(metric => readingsOf(mother, metric, from, to)),
      ...[nightsOf, mealsOf, exerciseOf].map(rowsOf => rowsOf(mother, from, to)),
    ]
    const whole = past(from, to)

    vi.advanceTimersByTime(9 * DAY + 5 * HOUR)
    // Starting one millisecond later keeps a reading taken at exactly 03:00 from turning up in
    // both pieces.
    const later = past(cut + 1, to)
    expect(past(from, cut).map((rows, index) => [...rows, ...later[index]])).toEqual(whole)
  })

  it('keeps up with the clock and never runs ahead of it', () => {
    for (let hours = 0; hours < 24; hours++) {
      vi.advanceTimersByTime(HOUR)
      // The span reaches a day ahead on purpose: rows from the future would come back if nothing
      // held them off.
      const [from, to] = [Date.now() - DAY, Date.now() + DAY]
      const times = [
        ...allMetrics.flatMap(metric => readingsOf(father, metric, from, to)).map(({ time }) => time),
        ...mealsOf(father, from, to).map(({ time }) => time),
        ...[...nightsOf(father, from, to), ...exerciseOf(father, from, to)].map(({ end }) => end),
      ]
      expect(Math.max(...times)).toBeLessThanOrEqual(Date.now())
      // The clock stands at four minutes past the hour and the heart is measured every ten
      // minutes, hence the 4. Another minute in `NOW` needs another number here.
      expect(newestReading(father, 'heartRate')!.time).toBe(Date.now() - NOT_YET_UPLOADED - 4 * MINUTE)
    }
  })

  it('counts days as Shanghai does, back to the one on which the watch was put on', () => {
    // Two in the morning in Shanghai is still 9 May in UTC, so counting by UTC would pick the
    // wrong day. Stress comes every ten minutes, which makes 24 * 6 = 144 readings.
    const day = readingsOfDay(father, 'stress', at('2026-05-10T02:00'))
    expect([day.length, day[0].time, day.at(-1)!.time]).toEqual([144, at('2026-05-10T00:00'), at('2026-05-10T23:50')])
    expect(watchReadingsOf(father, 'glucose')[0].time).toBe(at('2025-03-08T00:00'))
  })
})

describe('the story', () => {
  it.each([
    ['heartRate', 42, 130],
    ['bloodOxygen', 85, 100],
    ['temperature', 35.7, 38.5],
    ['respiration', 9, 30],
    ['glucose', 3.5, 14],
    ['uricAcid', 220, 500],
    ['hrv', 8, 90],
    ['stress', 1, 100],
    ['steps', 0, 1300],
  ] as const)('keeps %s between %d and %d', (metric, min, max) => {
    const values = [father, mother, daughter, uncle].flatMap(person => valuesOf(person, metric))
    expect(Math.min(...values)).toBeGreaterThanOrEqual(min)
    expect(Math.max(...values)).toBeLessThanOrEqual(max)
  })

  it('slows the heart in sleep, and shows every walk in heart rate and steps', () => {
    // The first night is skipped, since the ten hours before it may lack readings to compare with.
    for (const { start, end } of nightsOf(father).slice(1)) {
      expect(mean(valuesOf(father, 'heartRate', start, end))).toBeLessThan(mean(valuesOf(father, 'heartRate', start - 10 * HOUR, start)) - 8)
      // A night excludes its `end`: a reading at that very time finds the person up, perhaps with
      // steps about the house.
      expect(Math.max(...valuesOf(father, 'steps', start, end - 1))).toBe(0)
    }
    const walks = exerciseOf(father).filter(({ name }) => name === '散步')
    // Without this the loop below would pass on an empty list.
    expect(walks.length).toBeGreaterThan(40)
    for (const { start, end } of walks) {
      // Effort takes four minutes to reach its full strength, so the mean starts after five.
      expect(mean(valuesOf(father, 'heartRate', start + 5 * MINUTE, end))).toBeGreaterThan(85)
      // Steps count the ten minutes up to a reading, so the first one that lies wholly within the
      // walk comes ten minutes after its start.
      expect(Math.min(...valuesOf(father, 'steps', start + 10 * MINUTE, end))).toBeGreaterThan(850)
    }
  })

  it('raises the glucose after each lunch', () => {
    // Glucose is measured hourly, so the hour before lunch holds a reading to compare with.
    for (const { time } of mealsOf(mother).filter(({ kind }) => kind === 'lunch'))
      expect(Math.max(...valuesOf(mother, 'glucose', time, time + 2 * HOUR))).toBeGreaterThan(valuesOf(mother, 'glucose', time - HOUR, time)[0] + 1)
  })

  it('fills each night with stages, lighter ones for the mother', () => {
    for (const night of [...nightsOf(father), ...nightsOf(mother)])
      expect((minutesAsleep(night) + minutesIn(night, 'awake')) * MINUTE).toBe(night.end - night.start)
    const deepSleep = (person: typeof father) => mean(nightsOf(person).map(night => minutesIn(night, 'deep')))
    expect(deepSleep(mother)).toBeLessThan(0.75 * deepSleep(father))
  })

  it('gives the parents abnormal values, but not mostly', () => {
    const shares = {
      highPressure: shareOf(valuesOf(father, 'bloodPressure'), ({ systolic }) => systolic >= 140),
      highUricAcid: shareOf(valuesOf(father, 'uricAcid'), value => value > 420),
      slowHeart: shareOf(valuesOf(father, 'heartRate'), value => value < 50),
      fastHeart: shareOf(valuesOf(father, 'heartRate'), value => value > 100),
      lowOxygen: shareOf(valuesOf(father, 'bloodOxygen'), value => value < 95),
      fever: shareOf(valuesOf(father, 'temperature'), value => value >= 37.3),
      highGlucose: shareOf(valuesOf(mother, 'glucose'), value => value > 11.1),
    }
    // Keeps the entries that break the rule, so a failure shows their names and shares. The
    // negated test also catches NaN, the share of an empty list.
    expect(Object.entries(shares).filter(([, share]) => !(share > 0 && share < 0.6))).toEqual([])
  })

  it('has only a few readings, entered by hand, of those without a watch', () => {
    for (const person of [daughter, uncle]) {
      const readings = allMetrics.flatMap(metric => readingsOf(person, metric))
      // A reading without a record would add undefined to the set and fail the test.
      expect(new Set(readings.map(({ record }) => record?.source))).toEqual(new Set([RecordSource.Own]))
      expect(readings.length).toBeLessThan(100)
      expect(nightsOf(person)).toEqual([])
    }
  })
})
