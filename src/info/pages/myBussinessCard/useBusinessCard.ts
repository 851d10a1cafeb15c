import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { refusalText } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageTrack } from '@/hooks/usePageTrack'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { BIZ_TYPE_CARD, SOURCE_TYPE_SHARE_LINK } from '@/services/tracking'
import { useUserStore } from '@/store/modules/user'
import { watchTopPage } from '@/utils/functions/pages'
import { openPage, readQuery } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const openOwnButler = () => openPage('/setting/pages/majordom/majordom')

/** A butler's card, as his link opens it. Its id is also the butler's. */
export function useBusinessCard() {
  const opened = { bizId: '', inviteUserId: '', inviteType: '' }
  const dialog = ref<Modal>()
  const asksToSignIn = ref(false)
  const { reportEnterTrack, reportClickEvent } = usePageTrack({
    enterEvent: 'view_others_card',
    stayEvent: 'stay_others_card',
    manualEnter: true,
    buildTrackContext: () => ({
      sourceType: SOURCE_TYPE_SHARE_LINK,
      promoterId: opened.inviteUserId || null,
      promoterType: opened.inviteType || null,
      bizType: BIZ_TYPE_CARD,
      bizId: opened.bizId,
    }),
  })
  const { data: card, status, load } = useLoaded(() => ApiModel.main.getButlerCardDetail({ id: opened.bizId }))
  const own = useLoaded(() => ApiModel.main.getStewardInfo(), [])

  onLoad((raw) => {
    const { bizId = '', inviteUserId = '', inviteType = '' } = readQuery(raw)
    Object.assign(opened, { bizId, inviteUserId, inviteType })
    load()
    reportEnterTrack()
    if (hasLoginSession())
      own.load()
  })

  /** True once he is. */
  async function becomeHisUser() {
    const id = storage.get('userId')
    try {
      await ApiModel.main.setExclusiveButler({ butlerId: opened.bizId })
    }
    catch (failure) {
      console.warn('设为专属管家失败:', failure)
      const content = refusalText(failure)
      if (content)
        dialog.value?.showModal({ content, showCancel: false, confirmText: '知道了' })
      return false
    }
    useUserStore().refreshProfile({ id, userId: Number(opened.bizId) })
    toast('设置成功', { icon: 'success' })
    // The next tap asks anew.
    own.status.value = 'loading'
    return true
  }

  const { trigger: choose } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    const page = watchTopPage()
    // Whoever has a butler must not be given another one because that is not known yet.
    if (own.status.value !== 'loaded')
      await own.load()
    const butlerId = own.data.value?.[0]?.id
    const isHis = own.status.value === 'loaded' && !butlerId ? await becomeHisUser() : butlerId === Number(opened.bizId)
    unlock()
    if (!page.isStillThere())
      return
    if (isHis)
      openOwnButler()
    else if (butlerId && await dialog.value?.showModal({ content: '您已有专属管家，立即联系', confirmText: '确定', cancelText: '取消' }))
      openOwnButler()
  })

  function tapChoose() {
    reportClickEvent('click_save_card')
    if (hasLoginSession())
      return choose()
    asksToSignIn.value = true
  }

  return { dialog, asksToSignIn, card, status, load, choose: tapChoose }
}
