import type { ServiceProtocolItem } from '@/domain/membership/serviceCards'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { SERVICE_PROTOCOLS } from '@/domain/membership/serviceCards'
import { useLoaded } from '@/hooks/useLoaded'
import { openPage } from '@/utils/route'
import { useCardFlow } from './cardFlow'

/** One of the texts that the user passes on the way to a card. It is asked for when the page was opened without them. */
export function useProtocol(dictId: number) {
  const flow = useCardFlow()
  const { data: protocols, status, load } = useLoaded<ServiceProtocolItem[]>(async () => {
    const handedOver = flow.value?.protocolList ?? []
    return handedOver.length ? { data: handedOver } : ApiModel.main.getVideoDoctorProtocol({ pid: SERVICE_PROTOCOLS })
  }, [])
  onLoad(load)

  return {
    content: computed(() => protocols.value.find(item => item.dictId === dictId)?.content),
    status,
    load,
    goOn: (page: string) => openPage(page, { ...flow.value, protocolList: protocols.value }),
  }
}
