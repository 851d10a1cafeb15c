/*
 * Plays one ECG measurement over a watch's link, with two repeating timers: one for the waves, one
 * for each second's progress. Both look at the `isRunning` flag of the returned round, so whoever
 * clears it stops them.
 */
import type { DeviceLink } from '../central'
import { wordBytes } from '@/bluetooth/x3/protocol/frame'
import { heartbeatAt } from '../heartbeat'

const EcgKind = { END: 0, START: 1, PROGRESS: 2, WAVE: 3, STATUS: 4 }

const FAILS_AFTER_SECONDS = 5
const FAILED = 4
const WAVE_INTERVAL = 80
const SAMPLES_PER_WAVE = 20
/** The word at the peak of a beat. */
const AMPLITUDE = 1200

interface Round {
  link: DeviceLink
  bpm: number
  seconds: number
  fails: boolean
  send: (kind: number, body?: number[]) => void
}

/** One measurement. It runs until it is complete, fails, is stopped or loses its link. */
export function measureEcg({ link, bpm, seconds, fails, send }: Round) {
  const round = { isRunning: true }

  // Each beat schedules the next one, so a round that has ended stops at its next tick.
  function every(interval: number, beat: (count: number) => void, count = 1) {
    link.after(interval, () => {
      if (!round.isRunning)
        return
      beat(count)
      every(interval, beat, count + 1)
    })
  }

  function end(kind: number, body?: number[]) {
    send(kind, body)
    round.isRunning = false
  }

  send(EcgKind.START)
  every(WAVE_INTERVAL, (count) => {
    // Sample 10 of wave 1 lies at (1 + 10 / 20) * 80 / 1000 = 0.12 s. Samples are 4 ms apart, also
    // from one wave to the next.
    const samples = Array.from({ length: SAMPLES_PER_WAVE }, (_, index) => heartbeatAt((count + index / SAMPLES_PER_WAVE) * WAVE_INTERVAL / 1000, bpm))
    send(EcgKind.WAVE, [0, 0, 0, 0, 0, ...samples].flatMap(sample => wordBytes(Math.round(sample * AMPLITUDE))))
  })
  every(1000, (second) => {
    // Five progress frames go out before the failure, which comes at second 6.
    if (fails && second > FAILS_AFTER_SECONDS)
      return end(EcgKind.STATUS, [FAILED])
    send(EcgKind.PROGRESS, [0, 8, bpm, 0, 0, 0, 0, 0, 0, Math.round(100 * second / seconds)])
    if (second === seconds)
      end(EcgKind.END)
  })
  return round
}
