/*
 * Runs the list of system messages: a tap marks a message as read and opens its details, and a
 * deletion goes through the shared list. It loads with the page, and again on the event that the
 * message manager emits after deleting.
 */
import type { SystemMessage } from '@/domain/messages/systemMessages'
import { onLoad } from '@dcloudio/uni-app'
import { ApiModel } from '@/api/model'
import { useSystemMessages } from '@/chat/useSystemMessages'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { watchTopPage } from '@/utils/functions/pages'
import { openPage } from '@/utils/route'

export function useMessageList() {
  const { remove: removeByRequest, ...list } = useSystemMessages()
  onLoad(list.reload)
  useAppEvent('refresh-msg-sys-list', list.reload)

  const { trigger: open } = useSubmitGuard(async ({ lock, unlock }, message: SystemMessage) => {
    // Taken before the request, so that the check further down concerns the page on which the user
    // tapped.
    const page = watchTopPage()
    if (!message.notifyStatus) {
      lock()
      // A failure is only logged: the status stays as it was, the details open all the same, and
      // the next tap tries again.
      await ApiModel.main.readMsg({ id: message.id, notifyId: message.notifyId, notifyStatus: 1, notifyHandStatus: 2 })
        .then(() => message.notifyStatus = 1, failure => console.warn('标记消息为已读失败:', failure))
      unlock()
    }
    if (page.isStillThere())
      openPage('/chat/pages/systemMsgDetail/systemMsgDetail', { bean: message })
  })

  const { trigger: remove } = useSubmitGuard(async ({ lock, unlock }, { id }: SystemMessage) => {
    lock()
    await removeByRequest([id], () => ApiModel.main.deleteMsg({ id }).finally(unlock))
  })

  return { ...list, open, remove, manage: () => openPage('/chat/pages/systemMsgManager/systemMsgManager') }
}
