/*
 * Loads a self-check result, offers the group of the chosen tab, and binds the result to the user
 * who signs in. `onLoad` stores the id that loading and binding share. Binding starts from
 * `showAdvice` when somebody is signed in, or from the `bindResult` event.
 */
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { withLists } from '@/domain/assessments/selfCheck'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useLoaded } from '@/hooks/useLoaded'
import { openPage, readQuery } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { storage } from '@/utils/storage'

export function useSelfCheckResult() {
  let id: string | undefined
  const { data: result, status, load } = useLoaded(async () => {
    const { data } = await ApiModel.setting.getHealthSelfDetail({ id })
    return { data: data && withLists(data) }
  })
  const tab = ref(0)
  // Undefined until the result has loaded.
  const group = computed(() => result.value?.typeList[tab.value])
  /** A visitor's check belongs to nobody until he signs in. */
  const isOwnerless = computed(() => !!result.value && !result.value.userInfo.userId)

  onLoad((query) => {
    id = readQuery(query).id
    load()
  })

  async function claim() {
    try {
      await ApiModel.setting.bindHealthSelfResult({ id, userId: storage.get('userId') })
    }
    catch (failure) {
      return console.warn('绑定结果失败', failure)
    }
    // Loaded again because `isOwnerless` depends on the owner in the result. A failed binding
    // returns earlier and leaves result and tab as they were.
    await load()
    tab.value = 0
  }
  useAppEvent('bindResult', claim)

  return {
    result,
    status,
    load,
    tab,
    group,
    isOwnerless,
    // Without a session this only opens the login page; the binding is then left to `bindResult`.
    showAdvice: () => hasLoginSession() ? claim() : openPage('/package-login/pages/login/index'),
    compare: () => openPage('/package-health-self/pages/healthSymptom/healthSymptom', { bean: group.value }),
  }
}
