import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { usePagedList, withoutRepeats } from '@/hooks/usePagedList'
import { storage } from '@/utils/storage'

/** The user's system messages, newest first. */
export function useSystemMessages() {
  const { items, status, moreStatus, reload, loadMore } = usePagedList(async (page) => {
    const { data } = await ApiModel.main.getMineMsgList({ type: 0, ...page, userId: storage.get('userId') })
    return { data: { records: data?.systemMessage ?? [] } }
  })

  /** Takes deleted messages out of the list. The others have moved up, so that the next page would leave some out. */
  async function drop(ids: number[]) {
    items.value = items.value.filter(({ id }) => !ids.includes(id))
    if (moreStatus.value !== 'ended')
      await reload()
  }

  return {
    messages: computed(() => withoutRepeats(items.value)),
    status,
    moreStatus,
    reload,
    loadMore: () => status.value === 'failed' ? reload() : loadMore(),
    drop,
  }
}
