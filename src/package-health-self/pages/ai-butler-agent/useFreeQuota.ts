import type { Ref } from 'vue'
import type { Modal } from '@/hooks/useModalPromise'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { storage } from '@/utils/storage'

/** The day's free questions: read once, and counted down here. */
export function useFreeQuota(dialog: Ref<Modal | undefined>) {
  /** Undefined until the back end has told. */
  const freeCount = ref<number>()
  let loading: Promise<void> | undefined

  /** Never rejects: the request client has told the user. */
  function loadFreeCount() {
    return loading ??= ApiModel.health.GetAIFreeCount({ userId: storage.get('user-id') })
      .then(({ data }) => void (freeCount.value = Math.max(0, Math.floor(Number(data)) || 0)))
      .catch((failure) => {
        freeCount.value = undefined
        console.warn('免费次数加载失败', failure)
      })
      .finally(() => loading = undefined)
  }

  /** When it gives false, the user has been told why. */
  async function ensureFreeQuota() {
    // The count here is too low after a question that failed, and on a new day.
    if (!freeCount.value)
      await loadFreeCount()
    if (freeCount.value === 0)
      dialog.value?.showModal({ title: '提示', content: '今日免费对话次数已用完，请明天继续提问！', showCancel: false, confirmText: '知道了' })
    return !!freeCount.value
  }

  function spendOne() {
    freeCount.value &&= freeCount.value - 1
  }

  return { freeCount, loadFreeCount, ensureFreeQuota, spendOne }
}
