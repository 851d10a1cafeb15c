/*
 * Prepares the landing page of a survey and the ways on from it. `onLoad` stores the survey's id,
 * takes over the inviter's phone, sets the share card and then loads. The loader, the menu card
 * and both links read the same id.
 */
import { onLoad } from '@dcloudio/uni-app'
import { computed, shallowRef } from 'vue'
import { ApiModel } from '@/api/model'
import { takeInvitePhone } from '@/features/assessments/invitePhone'
import { useLoaded } from '@/hooks/useLoaded'
import { selfCheckCard, surveyCard } from '@/package-health-self/shareCards'
import { globalData } from '@/store/globalData'
import { imgUrl } from '@/utils/envConfig'
import { openPage, readQuery } from '@/utils/route'
import { storage } from '@/utils/storage'

export function useSurveyLanding() {
  // A plain variable, since it is read only inside functions that run later; `onLoad` must set it
  // before `load`.
  let surveyId = 0
  const { data: survey, status, load } = useLoaded(() => ApiModel.main.getSurveysDetail({ userId: storage.get('userId'), surveyId }), {})
  const card = shallowRef({})

  onLoad((raw) => {
    const query = readQuery(raw)
    surveyId = Number(query.surveyId)
    takeInvitePhone({ invitePhone: query.invitePhone })
    card.value = selfCheckCard()
    load()
  })

  return {
    /** Empty while it is not known which one. */
    picture: computed(() => status.value === 'loading' ? '' : survey.value.defImage || `${imgUrl}/WeChat/images/bg_health_self_test.jpg`),
    card,
    // Built when asked for, so it uses the survey loaded by then, whereas `card` is set once and
    // concerns the self check.
    menuCard: () => surveyCard(survey.value, surveyId),
    openRecords: () => openPage('/package-health-self/pages/healthSelfTestRecords/healthSelfTestRecords', { surveyId, surveyData: survey.value }),
    // The inviter's phone is read at the tap, not when the page opens.
    start: () => openPage('/package-health-self/pages/healthSelfTestH5/healthSelfTestH5', { invitePhone: globalData.invitePhone, surveyId }),
  }
}
