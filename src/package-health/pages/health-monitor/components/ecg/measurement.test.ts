/*
 * Checks `describeMeasurement` at the edges of its heart rate wording and with the mixed value
 * types a watch may send.
 */
import { expect, it } from 'vitest'
import { describeMeasurement } from './measurement'

it.each([[undefined, ''], [59, '窦性心律过缓'], [60, '未见异常'], [100, '未见异常'], [101, '窦性心律过速'], [140, '窦性心律过速'], [141, '心律偏高']])('words the heart rate %s as "%s"', (heartRate, state) => {
  expect(describeMeasurement(heartRate).state).toBe(state)
})

it('prefers the watch\'s own words, and sends whole numbers or null', () => {
  // "--", an empty text, null and a missing field all become null, but a 0 is a real result and
  // stays.
  const result = { diseaseResult: { text: '房性早搏' }, QTC: '401.6', hrv: '--', respiratoryRate: '', diseaseRisk: 0, fatigueIndex: null, riskParam32: [1, 0, 2] }
  expect(describeMeasurement(71.5, result as never))
    .toMatchObject({ hrData: 72, state: '房性早搏', qtc: 402, hrvData: null, respiratoryRate: null, diseaseRisk: 0, fatigueIndex: null, pressureIndex: null, riskParam32: '1,0,2' })
})
