import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { useButlerChat } from '@/features/messages/useButlerChat'
import { useLoaded } from '@/hooks/useLoaded'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'

/** The butler of the signed-in user, and the three ways to reach him. */
export function useOwnButler() {
  const { data: butlers, status, load } = useLoaded(() => ApiModel.main.getStewardInfo(), [])
  onLoad(load)
  const butler = computed(() => butlers.value?.[0])
  const { openButlerChat } = useButlerChat()

  return {
    butler,
    status,
    load,
    consult: () => openButlerChat(storage.get('userId') ?? '', butler.value?.id),
    book: () => openPage('/setting/pages/orderMajordom/orderMajordom', { bean: butler.value }),
    call: () => uni.makePhoneCall({ phoneNumber: butler.value?.phone ?? '', fail: () => {} }),
  }
}
