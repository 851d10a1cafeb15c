import { computed, onMounted, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { useAppEvent } from '@/hooks/useAppEvent'
import { setPushBadge } from '@/services/push'
import { appCache } from '@/utils/cache'
import { openPage } from '@/utils/route'
import { isLogin, watchSession } from '@/utils/session'
import { badgeText } from '@/utils/tools/format'

// All five tabs stay alive and hear every event: they share one count and one request.
const count = ref(0)
let isReloading = false

async function reload() {
  if (isReloading || !isLogin())
    return
  isReloading = true
  const session = watchSession()
  try {
    const { data } = await ApiModel.message.getUnreadMessageCount()
    if (!session.isUnchanged())
      return
    count.value = Number(data?.count) + Number(data?.imCount) || 0
    setPushBadge(count.value)
    appCache.set('msgUnReadCount', count.value)
  }
  catch (failure) {
    console.warn('获取未读消息数失败', failure)
  }
  finally {
    isReloading = false
  }
}

function openMessages() {
  if (isLogin())
    openPage('/chat/pages/index/index')
}

export function useUnreadMessages() {
  count.value = appCache.get('msgUnReadCount') || 0

  onMounted(() => {
    if (isLogin())
      setPushBadge(count.value)
    reload()
  })
  useAppEvent('loadGetUnreadMessageCount', reload)

  const badge = computed(() => badgeText(count.value))
  return { badge, openMessages }
}
