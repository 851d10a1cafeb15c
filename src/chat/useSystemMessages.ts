import { computed } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { usePagedList, withoutRepeats } from '@/hooks/usePagedList'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

/** The user's system messages, newest first. */
export function useSystemMessages() {
  const { items, status, moreStatus, reload, loadMore } = usePagedList(async (page) => {
    const { data } = await ApiModel.main.getMineMsgList({ type: 0, ...page, userId: storage.get('userId') })
    return { data: { records: data?.systemMessage ?? [] } }
  })

  /** Deletes messages by the request, tells the user of it, and takes them out of the list. True when they are gone. */
  async function remove(ids: number[], request: () => Promise<unknown>) {
    try {
      await request()
    }
    catch (failure) {
      console.warn('删除消息失败:', failure)
      explainFailure(failure, '删除失败', { icon: 'error' })
      return false
    }
    toast('删除成功', { icon: 'success' })
    items.value = items.value.filter(({ id }) => !ids.includes(id))
    // The others have moved up, so that the next page would leave some out.
    if (moreStatus.value !== 'ended')
      await reload()
    return true
  }

  return {
    messages: computed(() => withoutRepeats(items.value)),
    status,
    moreStatus,
    reload,
    loadMore: () => status.value === 'failed' ? reload() : loadMore(),
    remove,
  }
}
