import type { AreaNode } from '@/domain/account/region'
import type { UserProfile } from '@/domain/account/user'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { baseInfoOf, baseInfoProblem } from '@/domain/archive/baseInfo'
import { emitAppEvent } from '@/events'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { leavePage } from '@/utils/leavePage'
import { readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

const LEVELS = ['province', 'city', 'district'] as const

export function useBaseInfo() {
  const form = ref(baseInfoOf())
  const isPickingNation = ref(false)
  const nations = useLoaded(() => ApiModel.setting.getNations(), [])
  let id: number | undefined

  onLoad((query) => {
    const { userInfo, userId = '' } = readQuery(query)
    form.value = baseInfoOf(readJsonQuery<UserProfile>(userInfo))
    id = Number.parseInt(userId) || undefined
    nations.load()
  })

  async function openNations() {
    if (nations.status.value !== 'loaded')
      await nations.load()
    isPickingNation.value = nations.status.value === 'loaded'
  }

  function setRegion(path: AreaNode[]) {
    for (const [index, level] of LEVELS.entries()) {
      form.value[level] = path[index]?.areaName ?? ''
      form.value[`${level}Code`] = path[index]?.areaId ?? ''
    }
  }

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = baseInfoProblem(form.value)
    if (problem)
      return tellProblem(problem)
    const { name, height, weight } = form.value
    Object.assign(form.value, { name: name.trim(), height: height.trim(), weight: weight.trim() })

    lock()
    try {
      await ApiModel.main.updateUserInfo({ id, ...form.value })
    }
    catch (failure) {
      console.warn('保存失败', failure)
      unlock()
      return explainFailure(failure, '保存失败')
    }
    await useUserStore().refreshProfile({ id, ...form.value })
    toast('保存成功', { icon: 'success' })
    emitAppEvent('updateInfo-health', 'updateInfo-health')
    emitAppEvent('updateInfo-mine', 'updateInfo-mine')
    emitAppEvent('updateInfo-healthRecord', 'updateInfo-healthRecord')
    goOn(leavePage)
  })

  return {
    form,
    nationNames: computed(() => nations.data.value.map(({ dictName }) => dictName)),
    isPickingNation,
    openNations,
    regionText: computed(() => LEVELS.map(level => form.value[level]).join('')),
    loadAreas: async (pid: number) => (await ApiModel.main.getAreaCodeLevel({ pid })).data,
    setRegion,
    save,
  }
}
