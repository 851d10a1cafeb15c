/*
 * Runs normal and abnormal wordings together through isNormalEcg, so a rejected normal text and an
 * accepted finding both fail.
 */
import { expect, it } from 'vitest'
import { ECG_FINDINGS, isNormalEcg, rhythmText } from './ecg'

it('takes a result for normal only when it names no finding', () => {
  const normal = [rhythmText(72), '窦性心律', '窦性心律，正常心电图']
  const others = [...ECG_FINDINGS, ...[50, 120, 150].map(rhythmText), '房颤，其余未见异常', '心律不正常', '心电图异常']
  expect([...normal, ...others].filter(isNormalEcg)).toEqual(normal)
})
