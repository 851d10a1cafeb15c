import type { SystemMessage } from '@/domain/messages/systemMessages'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useSystemMessages } from '@/chat/useSystemMessages'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

export function useMessageManager() {
  const { messages, drop, ...list } = useSystemMessages()
  const tickedIds = ref<number[]>([])
  const isTicked = ({ id }: SystemMessage) => tickedIds.value.includes(id)
  const areAllTicked = computed(() => messages.value.length > 0 && messages.value.every(isTicked))

  async function reload() {
    tickedIds.value = []
    await list.reload()
  }
  onLoad(reload)

  function toggle(message: SystemMessage) {
    tickedIds.value = isTicked(message) ? tickedIds.value.filter(id => id !== message.id) : [...tickedIds.value, message.id]
  }

  function toggleAll() {
    tickedIds.value = areAllTicked.value ? [] : messages.value.map(({ id }) => id)
  }

  const { trigger: removeTicked } = useSubmitGuard(async ({ lock, unlock }) => {
    const ids = messages.value.filter(isTicked).map(({ id }) => id)
    if (!ids.length)
      return toast('请选择要删除的消息')
    lock()
    try {
      await ApiModel.main.deleteMsgs({ id: ids.join() })
    }
    catch (failure) {
      console.warn('删除消息失败:', failure)
      return toast('删除失败', { icon: 'error' })
    }
    finally {
      unlock()
    }
    toast('删除成功', { icon: 'success' })
    emitAppEvent('refresh-msg-sys-list', '')
    tickedIds.value = []
    await drop(ids)
  })

  return { ...list, messages, reload, isTicked, areAllTicked, toggle, toggleAll, removeTicked }
}
