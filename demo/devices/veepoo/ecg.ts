/*
 * Plays an ECG measurement as a chain of timed notifications. Starting one reads the vitals once;
 * after that a piece of the curve goes out every 100 ms and the progress at every whole second,
 * until second 30 brings the findings and ends the chain. A chain also ends as soon as `running`
 * no longer holds its line, which is how stopping works.
 */
import type { Answers, SdkLine } from '.'
import type { Watch } from '../watches'
import { heartbeatAt } from '../heartbeat'
import { senses } from '../sensors'

const SAMPLE_RATE = 250
const CHUNKS_A_SECOND = 10
const SECONDS = 30

/** On a baseline that wanders with the breath. */
function sampleAt(second: number, heartRate: number) {
  return 40 + 0.4 * Math.sin(second * 1.6) + 8 * heartbeatAt(second, heartRate)
}

export function ecgAnswers(watch: Watch) {
  let running: SdkLine | undefined

  function measure(line: SdkLine, chunk: number, vitals: Record<'HR2PerMinute' | 'BR2PerMinute' | 'Hrv', number>) {
    if (running !== line)
      return
    // 25 samples. Chunk 3 begins at sample 75, which is second 0.3.
    const size = SAMPLE_RATE / CHUNKS_A_SECOND
    line.notify({ type: 42, name: 'ecg波形数据', content: Array.from({ length: size }, (_, index) => sampleAt((chunk * size + index) / SAMPLE_RATE, vitals.HR2PerMinute)) })

    const second = chunk / CHUNKS_A_SECOND
    const findings = second === SECONDS ? { QTC: 402, diseaseRisk: 8, pressureIndex: 32, fatigueIndex: 21, myocarditisRisk: 4, coronaryHeartDisease: 9, angiosclerosisRisk: 14 } : undefined
    // Chunk 20 is second 2 and reports 6 percent; chunk 25 is second 2.5 and reports nothing.
    if (Number.isInteger(second))
      line.notify({ type: 42, name: 'ecg测量', dataType: 1, progress: Math.floor(100 * second / SECONDS), content: { wearStatus: 'wearPass', ...vitals, ...findings } })
    if (!findings)
      line.after(1000 / CHUNKS_A_SECOND, () => measure(line, chunk + 1, vitals))
  }

  return {
    veepooSendECGmeasureStartDataManager(_, line) {
      const now = (metric: 'heartRate' | 'respiration' | 'hrv') => senses(watch)(metric, Date.now())
      measure(running = line, 0, { HR2PerMinute: now('heartRate'), BR2PerMinute: now('respiration'), Hrv: now('hrv') })
    },
    veepooSendECGmeasureStopDataManager: () => running = undefined,
  } satisfies Partial<Answers>
}
