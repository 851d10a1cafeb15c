import { HealthStatusCode } from './healthStatus'

const TIPS: Record<number, string | undefined> = {
  [HealthStatusCode.TooLittleData]: '温馨提示：“数据不足”分析，代表您未佩戴手表，或者未及时上传数据，请您坚持佩戴，尽量每天打开APP查阅您的健康报告！',
  [HealthStatusCode.Healthy]: '温馨提示：“健康”分析，代表您的各项体征数据，都处于正常状态，请您继续保持健康的生活方式！',
  [HealthStatusCode.SubHealthy]: '温馨提示：“亚健康”分析，代表您24小时内体征数据波动较大，造成对应时间的器官状态为“亚健康”。亚健康是一种临界状态，如果长期处于亚健康状态，会极大的增加慢病发生机率。',
  [HealthStatusCode.Ill]: '温馨提示：“疾病”分析，并不代表您就一定有疾病，在身体太过疲劳或熬夜、饮酒等因素影响下，也有可能提示您是“疾病”状态，这是在给您提前预警。请您及时调整生活习惯，注意休息，如有身体不适，请及时就医！',
}

/** What a report's overall grade means. */
export const statusTipOf = (status: number) => TIPS[status] ?? '当前用户为建模期，健康评估结论未生成！'
