import type { CardFlowQuery, ServiceProtocolItem } from '@/domain/membership/serviceCards'
import { computed } from 'vue'
import { usePageQuery } from '@/hooks/usePageQuery'
import { leavePages } from '@/utils/leavePage'
import { openPage, readJsonQuery } from '@/utils/route'

const CARD_PAGE = '/info/pages/healthServiceing/healthServiceing'
/** As deep as the longest way from the offer to the card. */
const PAGES_OF_THE_FLOW = 5
const TIME_TO_GO_BACK_MS = 500

/** What the pages of a card's order hand on to each other. */
export function useCardFlow() {
  const query = usePageQuery()
  return computed<Required<CardFlowQuery> | undefined>(() => query.value && {
    type: query.value.type === 'buy' ? 'buy' : 'code',
    code: query.value.code ?? '',
    goodsId: query.value.goodsId ?? 0,
    price: query.value.price ?? 0,
    protocolList: readJsonQuery<ServiceProtocolItem[]>(query.value.protocolList) ?? [],
  })
}

/** Leaves the order's pages behind and shows the card. The way back may end on its very page. */
export function showCard() {
  const pages = getCurrentPages()
  const { route } = pages[Math.max(0, pages.length - 1 - PAGES_OF_THE_FLOW)]
  leavePages(PAGES_OF_THE_FLOW)
  // No page's own timer: the page that this begins on is gone by then.
  if (`/${route}` !== CARD_PAGE)
    setTimeout(() => openPage(CARD_PAGE), TIME_TO_GO_BACK_MS)
}
