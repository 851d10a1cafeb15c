import type { RiskReportSummary } from '@/domain/assessments/risks'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { ref, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { imgUrl } from '@/utils/envConfig'
import { buildUrl, openPage, readJsonQuery, readQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'

const PAGES = '/package-health-self/pages'

function invitation() {
  const { name = '', phone = '' } = readUserInfoBean()?.user ?? {}
  return {
    title: `${name}邀请您风险评估，快去测试吧`,
    path: buildUrl(`${PAGES}/healthRiskAssessment/healthRiskAssessment`, { invitePhone: phone }),
    imageUrl: `${imgUrl}/WeChat/newImage/bg_share_health_risk.png`,
  }
}

/** The page presents the assessment. With the query `type=1` it shows a past one instead. */
export function useRiskLanding() {
  const isResult = ref(false)
  const summary = shallowRef<RiskReportSummary>()
  const card = shallowRef({})
  let userId: number | undefined

  onLoad((raw) => {
    const query = readQuery(raw)
    userId = Number.parseInt(query.userId ?? '') || storage.get('userId')
    isResult.value = query.type === '1'
    summary.value = readJsonQuery(query.bean)
    if (isResult.value)
      uni.setNavigationBarTitle({ title: '风险评估' })
  })

  // A guest may have signed in meanwhile, on the login page above this one.
  onShow(() => card.value = invitation())

  const isShown = usePageShown()
  const { trigger: start } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    try {
      await ApiModel.setting.getQuestionTime()
      if (isShown.value)
        openPage(`${PAGES}/healthRiskEvaluate/healthRiskEvaluate`)
    }
    catch (failure) {
      console.warn('暂时不能评估', failure)
    }
    finally {
      unlock()
    }
  })

  return { isResult, summary, card, openHistory: () => openPage(`${PAGES}/healthRiskHistory/healthRiskHistory`, { userId }), start }
}
