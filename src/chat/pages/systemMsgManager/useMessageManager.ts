/*
 * Lets the user tick system messages and delete them together. Ticks are kept as ids apart from
 * the messages, so they outlast the loading of further pages, while reload clears them.
 */
import type { SystemMessage } from '@/domain/messages/systemMessages'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useSystemMessages } from '@/chat/useSystemMessages'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'

export function useMessageManager() {
  const { messages, remove, ...list } = useSystemMessages()
  const dialog = ref<Modal>()
  const tickedIds = ref<number[]>([])
  const isTicked = ({ id }: SystemMessage) => tickedIds.value.includes(id)
  // An empty list would pass `every`, hence the check of the length.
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
    // Without a dialog the answer is undefined, which counts as a no.
    if (!await dialog.value?.showModal({ content: `确定要删除选中的${ids.length}条消息吗？` }))
      return
    lock()
    // The ids travel as one string, such as 3,5,8. The lock ends with the request, before the list
    // is loaded anew.
    const areGone = await remove(ids, () => ApiModel.main.deleteMsgs({ id: ids.join() }).finally(unlock))
    // After a failure the ticks stay, so the user can try again without choosing anew.
    if (!areGone)
      return
    emitAppEvent('refresh-msg-sys-list', '')
    tickedIds.value = []
  })

  return { dialog, ...list, messages, reload, isTicked, areAllTicked, toggle, toggleAll, removeTicked }
}
