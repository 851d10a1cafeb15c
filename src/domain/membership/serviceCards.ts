/** The consultation card as a product. */
export interface ConsultationCardGoods {
  goodsId: number
  /** Goes with the order as its subject. */
  goodsType: number | string
  /** The long picture that describes it. */
  advUrl?: string | null
  goodsImg: string
  price?: number | string
}

export interface CardActivation {
  userId: number
  phone: string
  /** The card's password, which is also its exchange code. */
  password: string
  idCard: string
  name: string
}

/** The health service card as a product. */
export interface HealthServiceCard {
  id: number
  price: number | string
  goodsImg?: string | null
}

/** One of the texts that go with a service. */
export interface ServiceProtocolItem {
  dictId: number
  name?: string
  /** HTML. */
  content: string
}

/** The preset group of these texts, and which of them is which. */
export const SERVICE_PROTOCOLS = 312
export const PROTOCOL = { ORDER_NOTICE: 313, CARD_TERMS: 314, PLATFORM_AGREEMENT: 315, USER_NOTICE: 316 } as const
