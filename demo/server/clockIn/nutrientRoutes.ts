/*
 * Supplies the nutrient entries of past days and a tip for a given date. The entries are made on
 * request from a person's life and the day, and are not stored here.
 */
import type { Life } from '../data/readings/lives'
import type { Routes } from '../endpoint'
import dayjs from 'dayjs'
import { RecordType } from '@/domain/vitals/metricCodes'
import { randomFor } from '../data/random'
import { dayOf, timeOn } from '../data/readings/calendar'
import { picture } from '../pictures/address'

const TIPS = [
  '钙片随餐或餐后服用更容易吸收，不要与浓茶、咖啡同服。',
  '维生素D是脂溶性的，和正餐一起吃效果更好。',
  '营养素不能代替药物。正在服药时，添加新的营养素前请先咨询医生。',
]

/** Calcium after breakfast and fish oil after supper, on most days. Today's are left to the user. */
export function nutrientsOn(life: Life, day: number) {
  // The chance grows with diligence: at 0.5 a day is written with a chance of 0.4.
  if (day === dayOf(Date.now()) || !randomFor(life.id, 'nutrients', day).chance(0.8 * life.diligence))
    return []
  // Hours count from midnight, so someone rising at 7 takes the tablet at 9, and the fish oil at
  // 19 in any case.
  return [
    { dataType: RecordType.Nutrients, time: timeOn(day, life.rising + 2), fields: { dataValue: '早餐后吃了1片', checkList: [{ imageUrl: picture('goods', 'pill'), foodName: '钙维生素D片' }] } },
    { dataType: RecordType.Nutrients, time: timeOn(day, 19), fields: { dataValue: '鱼油1粒', checkList: [] } },
  ]
}

export const nutrientTips: Routes = {
  // The butler writes none on Sundays.
  'POST customer/healthData/findHealthDataTips': ({ params }) => {
    const day = dayjs(params.tipsDate)
    // The day of the month picks the tip: the 14th leaves 2 and gives the third. After a 31st the
    // 1st repeats the same tip, as both leave 1.
    return Number(params.dataType) === RecordType.Nutrients && day.day() !== 0 ? { tipsText: TIPS[day.date() % TIPS.length] } : null
  },
}
