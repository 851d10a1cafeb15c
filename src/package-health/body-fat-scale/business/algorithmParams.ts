import type { ScaleOperation, ScaleSdkConfig } from '../api/config'
import type { ScaleAlgorithmParams } from './records'
import { scaleDataUrl } from '../settings'

/** By the codes of the user's body shape and goal. */
const algorithmMap: Record<string, number> = {
  '1-1': 2,
  '1-2': 2,
  '1-3': 2,
  '2-1': 2,
  '2-2': 4,
  '2-3': 4,
  '2-4': 2,
  '2-5': 2,
  '3-1': 2,
  '3-2': 14,
  '3-3': 14,
  '3-6': 4,
  '3-7': 4,
  '4-1': 2,
  '4-2': 2,
  '4-3': 2,
}
/** The fourth algorithm, for an athlete. */
const ATHLETES_ALGORITHM = 14

/** The user's own method comes before that of his body shape and goal, that of the model and the vendor's default. */
export function chooseAlgorithm(modelId: string | undefined, { user }: ScaleOperation, { appId, useSdk, sdkConfig }: ScaleSdkConfig): ScaleAlgorithmParams {
  let method = user?.method || algorithmMap[`${user?.bodyShape}-${user?.personGoal}`] || 0
  if (method === ATHLETES_ALGORITHM && !user?.method) {
    method = 4
    user!.isSport = true
  }
  const model = useSdk ? sdkConfig?.business_models.find(({ internal_model }) => internal_model === modelId) : undefined
  const common = useSdk ? sdkConfig?.business_info : undefined
  return {
    method: method || model?.method || common?.default_method || 0,
    bodyIndexFlag: model?.body_index_flag || common?.default_index_flag || 0,
    extraFlag: model?.added_index_flag || common?.default_added_flag || 0,
    dockerServerUrl: `${scaleDataUrl('wsps')}?app_id=${appId}&code=`,
    encryptKey: common?.docker_secret_key || '',
  }
}

/** Scales number the algorithms in their own way, and those of athletes from 11. */
export function deviceMethodOf(method: number | undefined, isSport = false) {
  const code = { 1: 6, 2: 3, 3: 1, 4: 2, 5: 4, 6: 5 }[method ?? 0] ?? 3
  return isSport ? code + 10 : code
}
