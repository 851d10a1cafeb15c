import { ApiModel } from '@/api/model'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { watchTopPage } from '@/utils/functions/pages'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { openEnterpriseChat } from '#phone/enterpriseChat'
import { openStaffChat } from './chat'

const IN_APP = 'IM'

/** The id of the signed-in user's butler; nothing when he has none. */
function ownButlerId() {
  const id = storage.get('butlerId') || readUserInfoBean()?.user?.userId
  return id && String(id) !== 'null' ? id : undefined
}

async function findChat(userId: string | number) {
  const loading = { title: '', mask: true, delay: 0 }
  const answer = await ApiModel.main.getMajordomQiweiKefuUrl({ userId, loading }).catch(() => undefined)
  const { type, cropId } = typeof answer?.data === 'string' ? { type: answer.data } : answer?.data ?? {}
  return { url: type === IN_APP ? '' : type ?? '', corpId: cropId || import.meta.env.VITE_ENTERPRISE_CHAT_CORP_ID, isKnown: !!type }
}

/**
 * `openButlerChat(userId)` opens the chat with the user's butler: the firm's WeChat service where the back end names one,
 * else the app's own. It asks the back end once, or with `asksAgain` until there is an answer.
 * A page that has just loaded the butler names him too, since the session may still know the former one.
 */
export function useButlerChat({ asksAgain = false } = {}) {
  const butlerId = ownButlerId()
  let chat: Awaited<ReturnType<typeof findChat>> | undefined

  function openInApp(staffId = butlerId) {
    if (staffId)
      openStaffChat(staffId)
  }

  const { trigger: openButlerChat } = useSubmitGuard(async ({ lock, unlock }, userId: string | number, staffId?: number) => {
    lock()
    const page = watchTopPage()
    if (!chat || (asksAgain && !chat.isKnown))
      chat = await findChat(userId)
    unlock()
    if (!page.isStillThere())
      return
    if (!chat.url)
      return openInApp(staffId)
    await openEnterpriseChat(chat).catch((failure) => {
      console.warn('打开企业微信失败', failure)
      openInApp(staffId)
    })
  })

  return { butlerId, openButlerChat }
}
