/*
 * Fixes the name, price and goods type of three services, which the past orders copy into their
 * own records.
 */
import { GOODS_TYPE } from '@/domain/pay/payment'

export const TONGUE_DIAGNOSIS = { id: 1301, goodsType: GOODS_TYPE.TONGUE_DIAGNOSIS, name: 'AI中医舌诊', price: 39 }
export const CONSULTATION_CARD = { id: 1401, goodsType: GOODS_TYPE.CONSULTATION_CARD, name: '三甲一卡通', price: 298 }
export const CANCER_SCREENING = { id: 1501, goodsType: GOODS_TYPE.CANCER_SCREENING, name: 'AI防癌预警', price: 199 }
