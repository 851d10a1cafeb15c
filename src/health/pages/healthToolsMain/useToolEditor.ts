import type { AppMenuItem } from '@/domain/home/home'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { MOST_HOME_TOOLS } from '@/domain/home/home'
import { emitAppEvent } from '@/events'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

export function useToolEditor() {
  const { data: setting, status, load } = useLoaded(() => ApiModel.health.getUserAppMenuSetting({ isApp: false }))
  onLoad(load)

  const isEditing = ref(false)
  const homeTools = ref<AppMenuItem[]>([])
  watch(setting, loaded => homeTools.value = loaded?.userMenu ?? [])

  const isOnHome = ({ id }: AppMenuItem) => homeTools.value.some(tool => tool.id === id)
  const allTools = computed(() => [...setting.value?.userMenu ?? [], ...setting.value?.otherMenu ?? []].map(tool => ({ ...tool, isAdd: isOnHome(tool) })))

  const { trigger: save, locked: isSaving } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!homeTools.value.length)
      return toast('请至少保留1个工具')
    if (homeTools.value.length > MOST_HOME_TOOLS)
      return toast(`工具不可以超过${MOST_HOME_TOOLS}个`)
    lock()
    await ApiModel.health.saveAppMenuSetting(homeTools.value.map(({ id }) => ({ menuId: id }))).finally(unlock)
    toast('保存成功', { icon: 'success' })
    isEditing.value = false
    emitAppEvent('refresh-home-menu', '')
  })

  // A change made while the list is on its way would look saved, and not be.
  const canChange = () => isEditing.value && !isSaving.value

  function add({ isAdd: _, ...tool }: AppMenuItem & { isAdd?: boolean }) {
    if (canChange() && !isOnHome(tool))
      homeTools.value = [...homeTools.value, tool]
  }

  function remove({ id }: AppMenuItem) {
    if (canChange())
      homeTools.value = homeTools.value.filter(tool => tool.id !== id)
  }

  return { status, load, isEditing, homeTools, allTools, add, remove, save }
}
