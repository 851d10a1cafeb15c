import type { TaskKind } from './taskKinds'
import type { Modal } from '@/hooks/useModalPromise'
import { ref } from 'vue'
import { wearsWatch } from '@/features/devices/wearsWatch'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { watchTopPage } from '@/utils/functions/pages'
import { toast } from '@/utils/toast'
import { taskKindOf } from './taskKinds'

/** `start` leads to where a task is done. `dialog` is for the `VarnPopup` that shows the notices. The tasks of a plan take `planTaskKindOf`. */
export function useTaskStart<Type extends number | string = number>(onNoticeRead: (type: Type) => void = () => {}, kindOf: (type: Type) => TaskKind = taskKindOf as never) {
  const dialog = ref<Modal>()

  const { trigger: start } = useSubmitGuard(async ({ lock, unlock }, type: Type) => {
    const { needsWatch, notice, open } = kindOf(type)
    lock()
    const page = watchTopPage()
    try {
      const lacksWatch = needsWatch && !await wearsWatch()
      if (!page.isStillThere())
        return
      if (lacksWatch)
        toast('请先绑定手表')
      else if (notice)
        dialog.value?.showModal({ content: notice, alignStyle: 'left', showCancel: false, confirmText: '我知道了', success: () => onNoticeRead(type) })
      else
        open?.()
    }
    catch (failure) {
      console.warn('获取用户信息失败', failure)
    }
    finally {
      unlock()
    }
  })

  return { dialog, start }
}
