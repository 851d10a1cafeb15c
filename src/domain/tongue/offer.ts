import type { TongueGoods } from './order'

const [FREE, LOWER_PRICE] = [1, 2]

/** What a tongue diagnosis costs a user who has this many trials left. */
export function tongueOffer(goods: TongueGoods, trials: number) {
  const hasTrial = trials > 0
  const isAnnounced = hasTrial && goods.expStatus === 1
  return {
    goodsId: goods.id,
    price: isAnnounced && goods.expType === LOWER_PRICE ? goods.expPrice! : goods.price,
    // The trials that he has been given count, also when no more are offered.
    isFree: hasTrial && goods.expType === FREE,
    showsFree: isAnnounced && goods.expType === FREE,
    isSoldOut: goods.remainingStock === 0,
  }
}
