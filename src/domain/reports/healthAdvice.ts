/** A recipe or an acupoint, which has a page of its own. */
export interface IllustratedAdvice {
  id: number
  name?: string | null
  imageUrl?: string | null
}

/** An article of the shop. */
export interface AdvisedGoods {
  id: number
  prodId?: number
  name?: string | null
  imageUrl?: string | null
  /** In yuan. */
  price?: number | string | null
  isFree?: boolean | number | null
}

/** What a report advises for a better life. Any part may be missing. */
export interface ReportHealthAdvice {
  dietaryAdvice?: {
    dietaryGuidance?: { recommendedFood?: string | null, avoidedFoods?: string | null } | null
    foodRecommends?: IllustratedAdvice[] | null
    seasonalWellness?: {
      /** The season's name. */
      seasonalWellnessTitle?: string | null
      seasonalWellnessText?: string | null
    } | null
  } | null
  acupointList?: IllustratedAdvice[] | null
  /** This text and the next two are HTML. */
  nutritionalAdvice?: { nutritionalAdviceText?: string | null, recommendedProductList?: AdvisedGoods[] | null } | null
  sleepAdvice?: { sleepAdviceText?: string | null } | null
  sportAdvice?: { sportAdviceText?: string | null } | null
}

export interface FoodDetail {
  name?: string | null
  imageUrl?: string | null
  /** What it is good for. */
  benefitText?: string | null
  ingredientText?: string | null
  /** HTML. */
  cookingStepText?: string | null
}

export interface AcupointDetail {
  name?: string | null
  imageUrl?: string | null
  /** What it is good for. */
  functionText?: string | null
  /** Where it lies, as HTML. */
  location?: string | null
}

export const FREE = '免费'

/** In yuan, without their sign. */
export function advisedPrice({ isFree, price }: AdvisedGoods) {
  const yuan = Number(price)
  if (isFree || yuan === 0)
    return FREE
  return Number.isFinite(yuan) ? yuan.toFixed(2) : '--'
}
