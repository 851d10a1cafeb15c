import { ApiModel } from '@/api/model'
import { watchTopPage } from '@/utils/functions/pages'
import { buildUrl, openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

export const ONE_CARD_PRODUCT_PAGE = '/setting/pages/onlineConsultationMain/onlineConsultationMain'
export const HEALTH_CARD_PRODUCT_PAGE = '/info/pages/healthServicePackage/healthServicePackage'
const HEALTH_CARD_PAGE = '/info/pages/healthServiceing/healthServiceing'

interface Opening {
  /** How the page is opened: on top of the current one, unless told otherwise. */
  open?: (url: string) => unknown
}

async function openWhenKnown(address: Promise<string | undefined>, open: Opening['open'] = openPage) {
  const page = watchTopPage()
  // The request client has told the user of a failure.
  const url = await address.catch(() => undefined)
  if (url && page.isStillThere())
    open(url)
  return !!url
}

async function oneCardAddress(holder: { userId?: number }, productPage: string) {
  const { data: card } = await ApiModel.main.checkTrimethylateService(holder)
  if (!card)
    return productPage
  const { data: service } = await ApiModel.main.getTrimethylateService(holder)
  if (service?.url)
    return buildUrl('/package-other/pages/h5/h5', { link: service.url, title: '三甲一卡通' })
  toast('服务暂时无法打开，请稍后再试')
}

/** The online consultation card: its hosted service for a holder, its product page for anyone else. False when nothing could be opened. */
export function openOneCard({ userId, open, productPage = ONE_CARD_PRODUCT_PAGE }: Opening & { userId?: number, productPage?: string } = {}) {
  return openWhenKnown(oneCardAddress(userId ? { userId } : {}, productPage), open)
}

/** The health service card: the user's own when he has one, else the page that sells it. False when nothing could be opened. */
export function openHealthServiceCard({ open }: Opening = {}) {
  return openWhenKnown(ApiModel.main.getUserHealthCard({}).then(({ data }) => data ? HEALTH_CARD_PAGE : HEALTH_CARD_PRODUCT_PAGE), open)
}
