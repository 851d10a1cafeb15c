import type { SignService } from '@/domain/services/signService'
import { picture } from '../pictures/address'

export const signServices: SignService[] = [
  { icon: 'red-heart', name: '血压管理季度包', content: '管家每周解读血压记录，每月上门随访一次', priceType: 2, price: 299, totalPrice: 459, isDiscount: 0 },
  { icon: 'green-salad', name: '控糖饮食指导', content: '营养师按您的血糖和口味，定制四周家常食谱', priceType: 2, price: 178.2, totalPrice: 198, isDiscount: 1 },
  { icon: 'house-with-garden', name: '居家安全评估', content: '上门查看浴室、卧室和过道，排除跌倒隐患', priceType: 1, price: 0, totalPrice: 0, isDiscount: 0 },
  { icon: 'crescent-moon', name: '安睡21天', content: '结合手表的睡眠记录，一步步调整作息，少起夜、睡得沉', priceType: 3, price: 129, totalPrice: 0, isDiscount: 0 },
].map(({ icon, ...service }, index) => ({ id: index + 1, filesList: [{ fileUrl: picture('cover', icon) }], ...service }))
