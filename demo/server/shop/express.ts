/*
 * Knows the express companies, recognises some of them by a parcel's number, and makes up a
 * parcel's journey. Nothing about the journey is stored: it is worked out from the time of sending
 * and the clock, so later calls show more steps.
 */
import type { ExpressCompany, ExpressTrace } from '@/domain/shop/order'
import dayjs from 'dayjs'

export const companies: Required<ExpressCompany>[] = [
  { name: '青鸟速递', comCode: 'qingniao' },
  { name: '四海快运', comCode: 'sihai' },
  { name: 'EMS邮政特快', comCode: 'ems' },
  { name: '安达物流', comCode: 'anda' },
  { name: '小蜜蜂同城配送', comCode: 'bee' },
  { name: 'TOP冷链', comCode: 'top' },
  { name: '邻里驿站', comCode: 'linli' },
]

/** How the numbers of some companies begin. Those of the others are never recognised. */
const BEGINNINGS: Record<string, string> = { QN: 'qingniao', SH: 'sihai', AD: 'anda' }

export function companyOf(expressNo: unknown) {
  // Two letters and at least eight digits: ' qn12345678 ' leads to QN and so to qingniao. Anything
  // else leaves `beginning` undefined, and no company is found.
  const [, beginning] = String(expressNo ?? '').trim().toUpperCase().match(/^([A-Z]{2})\d{8,}$/) ?? []
  return companies.find(({ comCode }) => comCode === BEGINNINGS[beginning])
}

/**
 * Hours count from the sending and must rise, because `tracesOf` only reverses the list and does
 * not sort it.
 */
const STEPS: [hours: number, status: string, context: (from: string, to: string) => string][] = [
  [0, '揽收', from => `【${from}】快递员已取件`],
  [5, '在途', from => `【${from}】已离开分拨中心`],
  [26, '在途', (_, to) => `已到达【${to}】分拨中心`],
  [45, '派件', (_, to) => `【${to}】快递员正在派送，请保持电话畅通`],
  [49, '签收', () => '包裹已签收，感谢使用'],
]

/** How far a parcel has come by now, the latest step first. */
export function tracesOf(sentAt: string, from: string, to: string): ExpressTrace[] {
  const steps = STEPS.map(([hours, status, context]) => ({ time: dayjs(sentAt).add(hours, 'hour'), status, context: context(from, to) }))
  // A parcel sent 30 hours ago shows three steps, those of hours 26, 5 and 0.
  return steps.filter(({ time }) => !time.isAfter(dayjs())).reverse().map(({ time, status, context }) => ({ status, context, ftime: time.format('YYYY-MM-DD HH:mm:ss') }))
}
