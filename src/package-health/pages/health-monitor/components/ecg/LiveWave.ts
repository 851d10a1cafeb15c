import type { EcgWaveform } from '@/bluetooth/driver/ecg'
import { DEFAULT_SAMPLE_RATE, halfSecondOf, scaleSamples } from './scaling'
import { createShaper } from './shaping'

const TICK_MS = 15
/** The time that the platform is left for one picture. With the ticks it makes about 22 pictures a second. */
const DRAWING_MS = 32
const RATE_KNOWN_AFTER_MS = 1000

/** One watch's stream of samples, made ready for the screen. */
class Signal {
  /** The rate at which the samples really arrive. */
  displayRate: number
  private readonly firstArrival = Date.now()
  private readonly shape = createShaper()
  private readonly raw: number[] = []
  private count = 0

  constructor(readonly deviceType: string, sampleRate: number) {
    this.displayRate = sampleRate
  }

  /** Each half second is held back until the next has come, whose range it needs. */
  process(samples: number[]) {
    this.count += samples.length
    const elapsed = Date.now() - this.firstArrival
    if (elapsed >= RATE_KNOWN_AFTER_MS)
      this.displayRate = Math.max(1, 1000 * this.count / elapsed)

    this.raw.push(...samples)
    const half = halfSecondOf(this.displayRate)
    const ready: number[] = []
    while (this.raw.length >= 2 * half) {
      ready.push(...scaleSamples(this.raw.slice(0, 2 * half), this.deviceType, this.displayRate).slice(0, half).map(this.shape))
      this.raw.splice(0, half)
    }
    return ready
  }
}

/** The trace of a bedside monitor: chunks come in at any time, and a cursor writes them evenly over the oldest points. */
export class LiveWave {
  /** From -1 to 1, one for each pixel. */
  points: number[] = []
  cursor = 0
  /** 0 until the screen has been measured. */
  pointCount = 0

  private signal?: Signal
  private queue: number[] = []
  private timer?: ReturnType<typeof setInterval>
  private lastTick = 0
  private lastDrawn = 0

  /** `draw` is told from which index on the points have changed, and where the cursor has got to. */
  constructor(private readonly draw: (from: number, to: number) => void) {}

  /** Another width starts the trace anew. */
  fit(width: number) {
    if (width === this.pointCount)
      return
    this.pointCount = width
    this.reset()
  }

  add(wave: EcgWaveform) {
    const samples = wave.samples.filter(Number.isFinite)
    if (!samples.length)
      return
    if (this.signal && this.signal.deviceType !== wave.deviceType) {
      this.reset()
      this.draw(0, this.pointCount)
    }
    const signal = this.signal ??= new Signal(wave.deviceType, wave.sampleRate || DEFAULT_SAMPLE_RATE)
    this.queue.push(...signal.process(samples))
    // A picture that has fallen behind by more than a second skips ahead.
    this.queue = this.queue.slice(-Math.max(samples.length, Math.round(signal.displayRate)))

    if (this.pointCount && this.queue.length && !this.timer) {
      this.lastTick = Date.now()
      this.timer = setInterval(() => this.tick(signal.displayRate), TICK_MS)
    }
  }

  /** Keeps the points that are on the screen, and drops what was on its way there. */
  freeze() {
    this.stopSweep()
    this.queue = []
  }

  reset() {
    this.freeze()
    this.signal = undefined
    this.points = []
    this.cursor = 0
  }

  private tick(displayRate: number) {
    const now = Date.now()
    if (now - this.lastDrawn < DRAWING_MS)
      return
    const due = Math.max(1, Math.round(displayRate * (now - this.lastTick) / 1000))
    this.lastTick = this.lastDrawn = now
    const from = this.cursor
    const taken = this.queue.splice(0, Math.min(due, this.pointCount - from))
    this.points.splice(from, taken.length, ...taken)
    this.cursor = (from + taken.length) % this.pointCount
    if (!this.queue.length)
      this.stopSweep()
    this.draw(from, from + taken.length)
    if (this.cursor === 0)
      this.draw(0, 0)
  }

  private stopSweep() {
    clearInterval(this.timer)
    this.timer = undefined
  }
}
