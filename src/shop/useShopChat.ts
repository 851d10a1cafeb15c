import type { GoodsCard } from '@/domain/messages/staffChat'
import { ApiModel } from '@/api/model'
import { openStaffChat } from '@/features/messages/chat'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { watchTopPage } from '@/utils/functions/pages'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

const NO_GOODS: GoodsCard = { shopImg: '', shopName: '', shopSpec: '', shopPrice: '', shopID: '', prodType: '' }

/** Returns the function that opens the chat with the shop's service, who is first sent a card of the goods in question, or an empty one. */
export function useShopChat() {
  const { trigger: openShopChat } = useSubmitGuard(async ({ lock, unlock }, goods?: GoodsCard) => {
    lock()
    const page = watchTopPage()
    try {
      const { data } = await ApiModel.main.getShopChat({})
      if (!data?.customId)
        return toast('该机构暂未设置客服,请联系机构管理员')
      const card = goods ?? NO_GOODS
      await ApiModel.main.msgAutoSend({ ...card, type: goods ? 2 : 1, userId: storage.get('userId'), sysUserId: data.customId, intro: data.shopName })
      if (page.isStillThere())
        openStaffChat(data.customId)
    }
    catch (failure) {
      console.warn('联系客服失败', failure)
    }
    finally {
      unlock()
    }
  })
  return openShopChat
}
