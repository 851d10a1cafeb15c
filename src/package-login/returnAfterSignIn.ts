import { useUserStore } from '@/store/modules/user'
import { findPageInStack } from '@/utils/functions/pages'
import { buildUrl } from '@/utils/route'

const ACTIVITY_PAGE = '/info/pages/activityDetail/index'

/** Whoever was invited to an activity returns to it; everyone else goes where `otherwise` leads. */
export function returnAfterSignIn(otherwise: () => void) {
  const { bizType, bizId, inviteUserId, inviteType, invitePhone } = useUserStore().inviteInfo
  if (bizType !== 'ACTIVITY')
    return otherwise()

  const { delta } = findPageInStack(ACTIVITY_PAGE)
  if (delta > 0)
    return void uni.navigateBack({ delta })

  const query = Object.entries({ bizId, bizType, inviteUserId, inviteType, sharePhone: invitePhone }).filter(([, value]) => value)
  uni.reLaunch({ url: buildUrl(ACTIVITY_PAGE, Object.fromEntries(query)) })
}
