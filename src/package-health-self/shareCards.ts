import type { SurveyDetail } from '../domain/assessments/surveys'
import { globalData } from '../store/globalData'
import { imgUrl } from '../utils/envConfig'
import { buildUrl, openPage } from '../utils/route'
import { hasLoginSession, readUserInfoBean } from '../utils/session'

/** Invites a friend to the self-check. The survey's share button sends this card too. */
export function selfCheckCard() {
  return {
    title: '健康自检   养成关心身体症状的习惯，做自己健康的第一负责人',
    path: buildUrl('/package-health-self/pages/healthSelfInspectionMain/healthSelfInspectionMain', { isShare: true, invitePhone: globalData.invitePhone }),
    imageUrl: `${imgUrl}/WeChat/newImage/bg_share_health_slef.png`,
  }
}

/** For a survey page's share menu. A visitor has no card to send, and is led to the login page. */
export function surveyCard(survey: SurveyDetail, surveyId: number | string) {
  if (!hasLoginSession()) {
    openPage('/package-login/pages/login/index')
    return {}
  }
  return {
    title: `${readUserInfoBean()?.user?.name ?? ''}邀请您自测，快去测试吧`,
    path: buildUrl('/package-health-self/pages/healthSelfTestH5/healthSelfTestH5', { invitePhone: globalData.invitePhone, surveyId }),
    imageUrl: survey.shareSwitch ? survey.shareUrl || `${imgUrl}/manage/miniProgramSharing/fx1.png` : `${imgUrl}/WeChat/images/bg_share_test_img1.jpg`,
  }
}
