import type { PosterElement } from '../poster/posterElement'
import { imgUrl } from '@/utils/envConfig'

/** What a friend is shown of an article, in the texts of its page. */
export interface SharedGoods {
  shopType: number
  goodsId: number
  /** The shop that sells it. */
  shopId?: number
  name: string
  pic: string
  /** The pictures of its carousel. */
  pictures?: string[]
  /** With all that belongs to it, such as "折后￥168.00" or "300积分+￥9.90". */
  price: string
  /** Such as "零售价:￥218". */
  listPrice: string
}

const pictures = `${imgUrl}/WeChat/newImage`
const PRICE_FONT_SIZE = 40
/** Beside the goods on the card. */
const PRICE_ROOM = 176

export const mainPicture = ({ pictures, pic }: SharedGoods) => pictures?.[0] || pic

/** A price in points and money is too long for the card's usual size, and half a price would be a wrong one. */
function priceFont(price: string) {
  const widthInLetters = [...price].reduce((sum, letter) => sum + (/[\x20-\x7E]/.test(letter) ? 0.6 : 1), 0)
  return `600 ${Math.min(PRICE_FONT_SIZE, Math.floor(PRICE_ROOM / widthInLetters))}px PingFang SC, sans-serif`
}

/** The picture of a WeChat card. */
export function goodsCard(goods: SharedGoods): PosterElement {
  const priceColumn: PosterElement = {
    flex: 1,
    height: 426,
    children: [
      { type: 'image', src: `${pictures}/icon_surprise.png`, position: 'absolute', top: 110, left: 34, width: 118, height: 67 },
      {
        position: 'absolute',
        top: 194,
        left: 0,
        right: 0,
        display: 'flex',
        justify: 'center',
        children: [{ type: 'text', content: goods.price, font: priceFont(goods.price), color: '#333', lineHeight: 56 }],
      },
      { type: 'image', src: `${pictures}/icon_qiang.png`, position: 'absolute', bottom: 74, left: 14, width: 152, height: 85 },
    ],
  }
  return {
    width: 664,
    height: 531,
    backgroundImage: `${pictures}/bg_home_main.png`,
    children: [{
      position: 'absolute',
      top: 16,
      right: 16,
      bottom: 16,
      left: 16,
      borderRadius: [32],
      padding: [36, 0, 0, 20],
      background: '#fff',
      children: [{
        display: 'flex',
        children: [{ type: 'image', src: mainPicture(goods), width: 426, height: 426, borderRadius: [24] }, priceColumn],
      }],
    }],
  }
}

/** `code` is the picture of the QR code that leads to the article. */
export function goodsPoster(goods: SharedGoods, { code, heading }: { code: string, heading: string }): PosterElement {
  return {
    width: 1200,
    height: 2040,
    backgroundImage: `${pictures}/bg_share_post_base_map.png`,
    children: [
      { position: 'fixed', top: 40, left: 50, padding: [6, 0, 0], content: heading, font: '700 60px Source Han Sans, sans-serif', color: '#fff', lineHeight: 87 },
      { type: 'image', src: code, position: 'fixed', right: 50, bottom: 59, width: 260, height: 260, borderRadius: [40] },
      {
        position: 'fixed',
        top: 167,
        left: 50,
        width: 1100,
        height: 1495,
        borderRadius: [92],
        padding: [40, 40, 0],
        background: { color: '#fff', image: mainPicture(goods), imageSize: [1100, 1100] },
        children: [
          // The goods' picture.
          { height: 1100 },
          {
            display: 'flex',
            height: 120,
            padding: [20, 0, 0],
            children: [
              { content: goods.price, font: '600 80px PingFang SC, sans-serif', color: '#F8680C', padding: [0, 32, 0, 0] },
              { content: goods.listPrice, font: '400 52px PingFang SC, sans-serif', color: '#666', padding: [25, 0, 0], textDecoration: 'line-through' },
            ],
          },
          { type: 'text', content: goods.name, font: '500 64px PingFang SC, sans-serif', color: '#3D3D3D', line: 2, lineHeight: 92, padding: [16, 0, 0] },
        ],
      },
    ],
  }
}
