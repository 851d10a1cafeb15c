import type { ServiceProtocolItem } from '@/domain/membership/serviceCards'
import { ApiModel } from '@/api/model'
import { SERVICE_PROTOCOLS } from '@/domain/membership/serviceCards'
import { useLoaded } from '@/hooks/useLoaded'
import { openPage } from '@/utils/route'

/** Opens one of the texts of the health service card, or nothing when it is not among them. */
export function openProtocol(protocols: ServiceProtocolItem[], dictId: number) {
  const bean = protocols.find(item => item.dictId === dictId)
  if (bean)
    openPage('/info/pages/healthServicePriceInform/healthServicePriceInform', { bean })
}

export function useCardProtocols() {
  const { data: protocols, load } = useLoaded(() => ApiModel.main.getVideoDoctorProtocol({ pid: SERVICE_PROTOCOLS }), [])

  /** Asks again when the texts have not come. */
  async function read(dictId: number) {
    if (!protocols.value.length)
      await load()
    openProtocol(protocols.value, dictId)
  }

  return { protocols, load, read }
}
