/** Whom the user's shop has set to answer its customers. */
export interface ShopService {
  /** Null: nobody yet. */
  customId: number | null
  shopName?: string | null
}

/** What a user writes to the shop's service about. The service's chat shows it as a card. */
export interface GoodsCard {
  shopImg: string
  /** The name of the goods. */
  shopName: string
  /** The chosen variety and the quantity. */
  shopSpec: string
  shopPrice: number | string
  shopID: number | string
  /** The shop that sells it. */
  prodType: number | string
  integralPayType?: number | null
  /** Of one piece. */
  integral?: number
}

/** The message that the app sends in the user's name when he begins to write. */
export interface OpeningMessage extends GoodsCard {
  /** 1: without goods, 2: with a goods card. */
  type: 1 | 2
  userId?: number
  /** Who gets it. */
  sysUserId: number
  /** The name of the shop that he writes for. */
  intro?: string | null
}
