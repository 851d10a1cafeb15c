import { shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { watchSession } from '@/utils/session'
import { storage } from '@/utils/storage'

/** Keeps the user's glucose targets. Gives nothing when his session has ended meanwhile. */
export async function loadGlucoseTargets() {
  const session = watchSession()
  const { data } = await ApiModel.programNet.getBloodSugarInfo({})
  if (!session.isUnchanged())
    return undefined
  storage.set('bloodSugerInfoList', data)
  return data ?? []
}

/** The health tab has loaded them, unless the user came another way: from a shared card, or over the points. */
export function useGlucoseTargets() {
  const targets = shallowRef(storage.get('bloodSugerInfoList') ?? [])

  async function load() {
    if (!targets.value.length)
      targets.value = await loadGlucoseTargets().catch(failure => console.warn('获取控糖目标失败', failure)) ?? []
  }

  return { targets, load }
}
