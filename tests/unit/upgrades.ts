import type { OtaFailure, OtaProgress, OtaStartOptions } from '@/bluetooth/driver/ota'
import { expect } from 'vitest'
import { runFor, runUntil } from './watches'

/** Upgrades by one engine, with what it tells of each. `usual` is asked at every start. */
export function upgradesBy(startOta: (options: OtaStartOptions) => boolean, usual: () => Pick<OtaStartOptions, 'deviceId' | 'firmwareUrl'>) {
  function start(changes: Partial<OtaStartOptions> = {}) {
    const reports: OtaProgress[] = []
    const outcomes: ('success' | OtaFailure)[] = []
    const hasStarted = startOta({
      ...usual(),
      onProgress: report => reports.push(report),
      onSuccess: () => outcomes.push('success'),
      onFail: failure => outcomes.push(failure),
      ...changes,
    })
    return { reports, outcomes, hasStarted }
  }

  /** Waits for the outcome, and a while longer for a second one. */
  async function upgrade(changes?: Partial<OtaStartOptions>) {
    const run = start(changes)
    await runUntil(() => run.outcomes.length, 400_000)
    await runFor(60_000)
    expect(run.outcomes).toHaveLength(1)
    return { ...run, outcome: run.outcomes[0] }
  }

  return { start, upgrade }
}
