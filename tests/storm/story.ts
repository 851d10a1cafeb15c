// What every kind of storm shares: its seed, what happened in it, and what went wrong.
import process from 'node:process'
import { it, onTestFinished, vi } from 'vitest'
import { bluetoothLogger } from '@/bluetooth/logger'
import { randomFor } from '~demo/server/data/random'

const SHORT_ROUND = '1-25'
const LONG_ROUND = '1-3000'

/** Starts virtual time; all that follows comes from the seed. */
export class Story {
  readonly random
  readonly lines: string[] = []
  readonly faults = new Set<string>()

  private readonly startedAt: number

  /** `kind` is the name of its test file. */
  constructor(readonly kind: string, readonly seed: number, starts: number[]) {
    this.random = randomFor(kind, seed)
    this.startedAt = this.random.pick(starts)
    vi.useFakeTimers({ now: this.startedAt })
  }

  tell(line: string) {
    this.lines.push(`${((Date.now() - this.startedAt) / 1000).toFixed(3).padStart(9)} s  ${line}`)
  }

  /** Gets whatever the app writes to the console. */
  hearConsole(_said: unknown[]) {}

  fault(text: string) {
    if (!this.faults.has(text))
      this.tell(`FAULT: ${text}`)
    this.faults.add(text)
  }
}

function seeds() {
  const range = process.env.STORM_SEEDS ?? (import.meta.env.MODE === 'storm' ? LONG_ROUND : SHORT_ROUND)
  const [first, last = first] = range.split('-').map(Number)
  return Array.from({ length: last - first + 1 }, (_, index) => first + index)
}

function tellAppLog(story: Story) {
  for (const level of ['log', 'success', 'warn', 'error'] as const) {
    const write = bluetoothLogger[level].bind(bluetoothLogger)
    vi.spyOn(bluetoothLogger, level).mockImplementation((message?: unknown, extra?: unknown) => {
      story.tell(`    ${level}: ${message}`)
      return write(message, extra)
    })
  }
}

/** One test for each seed. A single one also tells the app's own log. */
export function stormTest<Kind extends Story>(name: string, begin: (seed: number) => Kind, storm: (story: Kind) => Promise<void>) {
  it.each(seeds())(name, async (seed) => {
    const isAlone = seeds().length === 1
    const story = begin(seed)
    for (const level of ['log', 'warn', 'error'] as const) {
      vi.spyOn(console, level).mockImplementation((...said: unknown[]) => {
        story.hearConsole(said)
        if (isAlone)
          story.tell(`    ${said[0]}`)
      })
    }
    if (isAlone)
      tellAppLog(story)
    const onRejection = (reason: unknown) => story.fault(`unhandled rejection: ${(reason as Error)?.stack ?? JSON.stringify(reason)}`)
    process.on('unhandledRejection', onRejection)
    onTestFinished(() => void process.off('unhandledRejection', onRejection))

    await storm(story).catch(error => story.fault(`the run broke off: ${error?.stack}`))

    if (story.faults.size)
      throw new Error([[...story.faults][0], `Replay it with STORM_SEEDS=${seed} npx vitest run tests/storm/${story.kind}`, ...story.lines].join('\n'))
  })
}
