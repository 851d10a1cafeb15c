import type { PageQuery } from '@/utils/route'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { shallowRef } from 'vue'
import { takeInvitePhone } from '@/features/assessments/invitePhone'
import { imgUrl } from '@/utils/envConfig'
import { buildUrl, openPage, readQuery } from '@/utils/route'
import { hasLoginSession } from '@/utils/session'
import { storage } from '@/utils/storage'

const PAGES = '/program/pages'

export function useConstitutionLanding() {
  const card = shallowRef({})
  let query: PageQuery = {}

  /** A shared card names the one who sent it. Whoever follows it is tested himself. */
  function personTested() {
    const named = query.invitePhone === undefined ? Number.parseInt(query.userId ?? '') : undefined
    return named || storage.get('userId')
  }

  function prepareCard() {
    card.value = {
      title: '填卷识体质   健康不盲从 ',
      path: buildUrl(`${PAGES}/physicalfitnessMain/physicalfitnessMain`, { invitePhone: takeInvitePhone(hasLoginSession() ? {} : query), userId: personTested() }),
      imageUrl: `${imgUrl}/WeChat/newImage/bg_share_physique.png`,
    }
  }

  onLoad(raw => query = readQuery(raw))
  // A guest may have signed in meanwhile, on the login page above this one.
  onShow(prepareCard)

  return {
    card,
    openRecords: () => openPage(`${PAGES}/physicalfitnessList/physicalfitnessList`, { userId: personTested() }),
    start: () => openPage(`${PAGES}/physicalfitnessAssessment/physicalfitnessAssessment`, { userId: personTested() }),
  }
}
