import { GOODS_TYPE } from '@/domain/pay/payment'

export const CANCER_SCREENING = { id: 1501, goodsType: GOODS_TYPE.CANCER_SCREENING, name: 'AI防癌预警', price: 199 }
