import type { Document } from './layout'
import { prose } from '../data/prose'

/** Stands in for the site of the consultation service, which its members reach. */
export const consultation: Document = {
  title: '三甲一卡通',
  banner: { icon: 'stethoscope', subtitle: '您的会员已经生效' },
  body: prose(`
    您好，全年的在线问诊从今天开始。
    # 您可以
    - 向三甲医院的医生图文提问，通常两小时内回复。
    - 预约专家门诊，我们帮您选科室。
    - 上传检查报告，请医生讲解。
    > 胸痛、呼吸困难、意识不清时不要等待回复，请立即拨打120。`),
}
