/*
 * Landing pages are kept as plain records, looked up by number. Banners are built by one helper,
 * which draws the picture's address and writes the boxes on it as JSON text, the form in which the
 * page receives them.
 */
import type { LandingPage } from '@/domain/shop/landingPage'
import { BOX_TYPE } from '@/domain/shop/landingPage'
import { picture } from '../pictures/address'

/**
 * A box is spread over these values, so it names only what differs: xValue 64 with widthPct 36
 * covers the right-hand strip from 64 to 100 at full height.
 */
const WHOLE = { xValue: 0, yValue: 0, widthPct: 100, heightPct: 100, zIndex: 1 }

function block(icon: string, title: string, subtitle: string, ...boxes: object[]) {
  return { imageUrl: picture('banner', icon, { title, subtitle }), hotConfig: JSON.stringify(boxes.map(box => ({ ...WHOLE, ...box }))) }
}

/** By `pageId`. */
export const landingPages: Record<number, LandingPage> = {
  1: {
    name: '爸妈的健康好物',
    status: 1,
    hotspotList: [
      // The picture at its right is a way of its own, on top of the other.
      block('wrapped-gift', '把健康带回家', '点礼盒看本周主推', { type: BOX_TYPE.SHOP }, { type: BOX_TYPE.GOODS, typeValue: 104, xValue: 64, widthPct: 36, zIndex: 2 }),
      block('pressure-meter', '量血压，听得见', '语音播报血压计', { type: String(BOX_TYPE.GOODS), typeValue: '104' }),
      block('red-heart', '血压管理季度包', '管家每周解读记录', { type: BOX_TYPE.SERVICE_PACKAGE, typeValue: 1 }),
      block('coin', '积分当钱花', '天天打卡，好礼换回家', { type: BOX_TYPE.POINTS_SHOP }),
      block('womans-hat', '遮阳帽限时特价', '售完即止', { type: BOX_TYPE.GOODS, typeValue: 130 }),
      // The operator has damaged its boxes.
      { ...block('sun', '晒太阳，补钙更好', '上午十点前，二十分钟'), hotConfig: '[{"type":1,' },
    ],
  },
  2: { name: '重阳节专场', status: 0, hotspotList: [] },
}
