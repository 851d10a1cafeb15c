import type { RiskReportBean } from '@/domain/assessments/risks'
import { onLoad } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { bodyOf, riskOptions, RiskQuestionType } from '@/domain/assessments/risks'
import { useLoaded } from '@/hooks/useLoaded'
import { readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

const toParagraphs = (html?: string) => (html ?? '').split(/<br\s*\/?>/i).map(paragraph => `<p>${paragraph}</p>`).join('')

function bodyText(optiont: string) {
  const { height, weight } = bodyOf(optiont)
  return `身高${height},体重${weight}`
}

export function useRiskReport() {
  const report = shallowRef<RiskReportBean>()

  const { data: analysis, status, load } = useLoaded(async () => {
    const { type, createTime } = report.value!
    const { data } = await ApiModel.setting.getQuestionDetail({ type, date: createTime })
    return {
      data: data && {
        texts: [
          { title: '危险因素', html: toParagraphs(data.analysis.riskFactors) },
          { title: '如何及早发现疾病', html: toParagraphs(data.analysis.findDisease) },
          { title: '预防措施', html: toParagraphs(data.analysis.precaution) },
        ],
        answers: data.item.map(({ question, type_id, optiont, desc_answer, analysis }) => ({
          question,
          optiont,
          options: riskOptions(desc_answer),
          body: type_id === RiskQuestionType.heightAndWeight ? bodyText(optiont) : '',
          analysis: analysis || '无',
        })),
      },
    }
  })

  onLoad((query) => {
    const bean = readJsonQuery<RiskReportBean>(readQuery(query).bean)
    if (!bean?.level)
      return toast('页面参数异常')
    report.value = bean
    load()
  })

  return { report, analysis, status, load }
}
