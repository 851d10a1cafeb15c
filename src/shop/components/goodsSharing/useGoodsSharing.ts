import type { PosterElement } from '../poster/posterElement'
import type { SharedGoods } from './goodsPictures'
import { onShow } from '@dcloudio/uni-app'
import { ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { toImageDataUrl } from '@/utils/imageDataUrl'
import { buildUrl } from '@/utils/route'
import { hasLoginSession, readUserInfoBean } from '@/utils/session'
import { sleep, withTimeout } from '@/utils/tools/timing'
import { goodsCard, goodsPoster, mainPicture } from './goodsPictures'

/** A quick series of taps on "plus" draws one card. */
const PRICE_SETTLES_MS = 400
/** WeChat waits three seconds for a card. */
const CARD_LIMIT_MS = 2500

/** Who gets the credit. A guest can't. */
const sharePhone = () => hasLoginSession() ? readUserInfoBean()?.user?.phone ?? '' : undefined

const pathOf = ({ shopType, goodsId }: SharedGoods) => buildUrl('/shop/pages/goodsDetail/goodsDetail', { shopType, goodsId, sharePhone: sharePhone() })

/** `draw` makes a picture of a tree. */
export function useGoodsSharing(props: { goods?: SharedGoods }, draw: (poster: PosterElement) => Promise<string>) {
  const posterKey = ref(1)
  let card = Promise.resolve('')
  let code: { path: string, picture: string } | undefined

  function drawCard(goods: SharedGoods) {
    const drawn: Promise<string> = sleep(PRICE_SETTLES_MS)
      .then(() => drawn === card ? draw(goodsCard(goods)) : '')
      .catch((failure) => {
        console.warn('分享图绘制失败', failure)
        return ''
      })
    card = drawn
  }

  /** Another price may replace the card while it is drawn. */
  async function latestCard(): Promise<string> {
    const drawn = card
    const picture = await drawn
    return drawn === card ? picture : latestCard()
  }

  async function getCode(goods: SharedGoods) {
    const path = pathOf(goods)
    if (code?.path === path)
      return code.picture
    const answer = hasLoginSession()
      ? ApiModel.main.getWxShareQRCode({ path })
      : ApiModel.main.getMallWxShareQRCode({ path, shopId: goods.shopId })
    const { data } = await answer.catch(() => ({ data: '' }))
    if (data)
      code = { path, picture: toImageDataUrl(data) }
    return data ? code!.picture : ''
  }

  async function makePoster() {
    const goods = props.goods!
    const picture = await getCode(goods)
    if (!picture)
      throw new Error('获取分享二维码失败')
    return draw(goodsPoster(goods, { code: picture, heading: readUserInfoBean()?.user?.abbr ?? '' }))
  }

  /** The card once its picture is there. */
  async function getShareCard() {
    const goods = props.goods!
    const picture = await withTimeout(latestCard(), CARD_LIMIT_MS, () => new Error('绘制超时')).catch(() => '')
    return { title: goods.name || '商品名称', path: pathOf(goods), imageUrl: picture || goods.pic }
  }

  /** For the page's `onShareAppMessage`. Until the picture is there, the goods' own stands for it. */
  function shareMessage() {
    if (!props.goods)
      return {}
    uni.showLoading({ title: '', mask: true })
    const { name, pic } = props.goods
    return { title: name || '商品名称', path: pathOf(props.goods), imageUrl: pic, promise: getShareCard().finally(() => uni.hideLoading()) }
  }

  // A guest may sign in to have his name on the poster.
  const sharer = ref(sharePhone())
  onShow(() => sharer.value = sharePhone())

  watch([() => JSON.stringify(props.goods), sharer], () => {
    const { goods } = props
    if (!goods)
      return
    posterKey.value++
    if (goods.name && mainPicture(goods))
      drawCard(goods)
  }, { immediate: true })
  watch(() => props.goods?.goodsId, () => props.goods && getCode(props.goods), { immediate: true })

  return { posterKey, makePoster, getShareCard, shareMessage }
}
