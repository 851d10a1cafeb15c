import { ACTIVITY_PAGE, activitySharePath } from '@/domain/activities/storeActivity'
import { useUserStore } from '@/store/modules/user'
import { findPageInStack } from '@/utils/functions/pages'

/** Whoever was invited to an activity returns to it; everyone else goes where `otherwise` leads. */
export function returnAfterSignIn(otherwise: () => void) {
  const { bizType, bizId, inviteUserId, inviteType, invitePhone } = useUserStore().inviteInfo
  if (bizType !== 'ACTIVITY')
    return otherwise()

  const { delta } = findPageInStack(ACTIVITY_PAGE)
  if (delta > 0)
    return void uni.navigateBack({ delta })

  uni.reLaunch({ url: activitySharePath({ sharePhone: invitePhone, inviteUserId, inviteType, bizId }) })
}
