/*
 * Turns a tapped banner into its effect by looking up the banner's type in a table of handlers.
 * The product and partner handlers ask a server first: they note the top page before the request
 * and open nothing if it has gone when the answer comes. A type without an entry has no effect.
 * Failed requests are not caught here and reach the caller of `openBanner`.
 */
import type { HomeBanner } from '@/domain/home/home'
import { ApiModel } from '@/api/model'
import { send } from '@/api/transport'
import { BannerType } from '@/domain/home/home'
import { envConfig } from '@/utils/envConfig'
import { watchTopPage } from '@/utils/functions/pages'
import { openMiniProgram } from '@/utils/miniProgram'
import { buildUrl, openPage, openWebPage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

async function openProduct({ id, prodType: sentType, prodId }: HomeBanner) {
  // Converted first because the comparisons below are strict: the string '3' would match none of
  // them.
  const prodType = Number(sentType)
  const page = watchTopPage()
  const { data: isOnSale } = await ApiModel.main.checkBannerJump({ id })
  if (!page.isStillThere())
    return
  if (!isOnSale)
    toast('请联系管理员，检查商城设置和商品状态', { duration: 3000 })
  else if (prodType === 1 || prodType === 2)
    openPage('/shop/pages/goodsDetail/goodsDetail', { shopType: prodType, goodsId: prodId })
  else if (prodType === 3)
    openPage('/setting/pages/signProjectDetail/signProjectDetail', { id: prodId })
}

function openPointsShopOrWebPage({ linkAddress }: HomeBanner) {
  // `linkAddress` is either the marker 'integralPage' or the address of a web page. With the
  // marker and a `storeStatus` other than the number 1, the tap has no effect.
  if (linkAddress !== 'integralPage')
    openWebPage(linkAddress)
  else if (storage.get('storeStatus') === 1)
    openPage('/shop/pages/integralShop/integralShop')
}

async function openPartnerRights({ content, linkAddress }: HomeBanner) {
  const user = readUserInfoBean()?.user
  if (!content || !user)
    return
  const page = watchTopPage()
  // The request carries the token. `send` puts a "/" between host and path, so no `content` can name another host.
  const answer = await send({
    method: 'GET',
    baseURL: envConfig.getHost(),
    url: content,
    params: { phone: user.phone },
    header: { ...envConfig.getHttpHeader(), token: storage.get('token') ?? '' },
  }, envConfig.timeout)
  // A code other than 0 or absent data is only logged, so the user sees no message.
  const rights = answer.data?.data as { equity: string, userToken: string } | undefined
  if (answer.data?.code !== 0 || !rights)
    console.warn('获取合作方权益失败', answer)
  else if (page.isStillThere())
    openMiniProgram(linkAddress ?? '', buildUrl(rights.equity, { userToken: rights.userToken }))
}

const actions: Record<number, ((banner: HomeBanner) => unknown) | undefined> = {
  // An empty link counts as none: the article's `content` is then shown by the rich text page.
  [BannerType.article]: ({ linkAddress, content, title }) => linkAddress ? openWebPage(linkAddress) : openPage('/setting/pages/richText/richText', { bean: content, title }),
  [BannerType.webPage]: ({ linkAddress }) => openWebPage(linkAddress),
  [BannerType.product]: openProduct,
  [BannerType.secondPage]: ({ pageId }) => pageId ? openPage('/shop/pages/secondPage/secondPage', { pageId }) : toast('二级页面不存在'),
  [BannerType.pointsShopOrWebPage]: openPointsShopOrWebPage,
  // `||` lets an empty `originalId` fall back too: '' with the link 'gh_1' gives 'gh_1', where
  // `??` would keep ''.
  [BannerType.miniProgram]: ({ originalId, linkAddress, content }) => ApiModel.miniJump.jumpToMiniProgram({ appId: originalId || linkAddress || '', path: content ?? undefined }),
  [BannerType.partnerRights]: openPartnerRights,
}

/**
 * To be asked before `openBanner`, which does not check for a session itself.
 */
export const needsAccount = (banner: HomeBanner) => Number(banner.bannerType) === BannerType.product

/** Rejects when a request on the way fails. */
export async function openBanner(banner: HomeBanner) {
  await actions[banner.bannerType]?.(banner)
}
