import { imgUrl } from '@/utils/envConfig'
import { buildUrl } from '@/utils/route'

/** Shares a finished report, by its button or by WeChat's menu. */
export function tongueReportCard(orderNo: string) {
  return {
    title: '中医AI舌诊报告',
    path: buildUrl('/health/pages/tongueDetailInfo/tongueDetailInfo', { orderNo, active: 'report', isShare: true }),
    imageUrl: `${imgUrl}/WeChat/newImage/bg_tongue_share_img.png`,
  }
}
