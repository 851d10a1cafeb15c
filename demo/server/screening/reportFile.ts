import { randomFor } from '../data/random'
import { screenings } from './orders'

const SITES = ['肺', '肝', '胃', '结直肠', '食管']
const SAMPLE_NOTE = '本报告为演示环境的示例，不能代替医生的诊断。'

const advice = (risk: number) => risk >= 60 ? '请尽快到医院做专项检查' : risk >= 35 ? '建议一年内复查' : '保持每年体检'

/** What a PDF under this name says. */
export function screeningFile(name: string) {
  if (/^labsheet-\d+$/.test(name))
    return { title: '血常规检验单', lines: ['白细胞：5.8 ×10⁹/L', '红细胞：4.6 ×10¹²/L', '血红蛋白：138 g/L', '血小板：216 ×10⁹/L', '本检验单为演示环境的示例。'] }
  const order = screenings.find(({ orderNo, reportUrl }) => reportUrl && name === `screening-${orderNo}`)
  if (!order)
    return undefined
  const { between } = randomFor('screening', order.orderNo)
  const risks = SITES.map((site) => {
    const risk = between(6, 42)
    return `${site}癌风险值：${risk}，${advice(risk)}`
  })
  return { title: 'AI防癌风险评估报告', lines: [`姓名：${order.userName}`, `报告时间：${order.reportTime}`, '风险值在1到100之间，越低越好。', ...risks, SAMPLE_NOTE] }
}
