import type { TongueOrder } from './order'
import type { TongueResult } from './result'
import { orDashes } from '@/utils/numbers'

export const TONGUE_ORGANS = ['心', '肝', '脾', '肺', '肾', '膀胱']

/** A 1 for every organ of `TONGUE_ORGANS` that is affected. The back end also names places that are none of them. */
export function organRisk(result?: TongueResult | null) {
  const affected = (result?.syndromesElement?.locationList ?? []).map(({ name }) => name).filter(name => TONGUE_ORGANS.includes(name))
  return {
    values: TONGUE_ORGANS.map(organ => Number(affected.includes(organ))),
    hint: affected.length ? `提示 :${affected.join('、')}欠佳` : '',
  }
}

/** How likely an illness is in each solar term, and the one in which the report was made. */
export function solarTermRisk({ solartermsName, tongueResultJson }: TongueOrder) {
  const { illProbabilities, explanation } = tongueResultJson?.illProbability ?? {}
  const terms = illProbabilities ?? []
  const current = terms.filter(({ name }) => name === solartermsName).pop() ?? terms[0]
  return {
    names: terms.map(({ name }) => orDashes(name)),
    /** NaN where none is known. */
    probabilities: terms.map(({ probability }) => Number.parseFloat(String(probability))),
    current,
    hint: current ? `提示：${orDashes(current.tip)}\n说明：${orDashes(explanation)}` : '',
  }
}
