import type { Document } from './layout'
import { prose } from '../data/prose'

/** Stands in for the site of the body-composition partner. */
export const bodyPartnerPage: Document = {
  title: '体成分分析',
  banner: { icon: 'flexed-biceps', subtitle: '看看肌肉和脂肪各有多少' },
  body: prose(`
    您还没有测量记录。到门店的体测仪上站一分钟，报告就会出现在这里。
    - 测量前两小时不要进食，也不要剧烈运动。
    - 脱去鞋袜，取下手表和金属饰物。
    > 装有心脏起搏器的人请不要测量。`),
}
