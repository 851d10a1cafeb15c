import type { ActivityInvitation } from '@/domain/activities/storeActivity'
import type { ShareAppConfig } from '@/features/share'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { activitySharePath, awaitsOpening, mayRegister, UserActivityStatus } from '@/domain/activities/storeActivity'
import { InviteType } from '@/features/account/inviteLink'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageTrack } from '@/hooks/usePageTrack'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useTimeLeft } from '@/hooks/useTimeLeft'
import { useWayOut } from '@/hooks/useWayOut'
import { BIZ_TYPE_ACTIVITY, SOURCE_TYPE_SHARE_LINK } from '@/services/tracking'
import { parseDateValue } from '@/utils/DateUtils'
import { openPage, readQuery } from '@/utils/route'
import { hasLoginSession, readUserInfoBean } from '@/utils/session'
import { getStorageOr, storage } from '@/utils/storage'

/** Whoever came by a shared card has nothing to go back to. */
export function leaveActivity() {
  if (getCurrentPages().length === 1)
    uni.reLaunch({ url: '/pages/start/start' })
  else
    uni.navigateBack()
}

export function useActivityDetail() {
  const opened = { bizId: '', inviteUserId: '', inviteType: '', sharePhone: '' }
  const isSignedIn = ref(false)
  const { reportEnterTrack, reportClickEvent, reportCustomEvent } = usePageTrack({
    enterEvent: 'view_activity_detail',
    stayEvent: 'stay_activity_detail',
    manualEnter: true,
    buildTrackContext: () => ({
      sourceType: opened.inviteUserId ? SOURCE_TYPE_SHARE_LINK : 'DIRECT',
      promoterId: opened.inviteUserId || null,
      promoterType: opened.inviteType || null,
      bizType: BIZ_TYPE_ACTIVITY,
      bizId: opened.bizId,
    }),
  })
  const { data: activity, status, load } = useLoaded(async () =>
    opened.bizId ? ApiModel.main.getActivityDetail({ id: opened.bizId, userId: getStorageOr('userId', '') }) : { data: null })

  const opensAt = computed(() => activity.value && awaitsOpening(activity.value.userActivityStatus) ? Number(parseDateValue(activity.value.registrationStartTime)) : 0)
  const untilOpening = useTimeLeft(opensAt)
  watch(untilOpening, left => left || (opensAt.value && load()))

  onLoad((raw) => {
    const { bizId = '', inviteUserId = '', inviteType = '', sharePhone = '' } = readQuery(raw)
    Object.assign(opened, { bizId, inviteUserId, inviteType, sharePhone })
    reportEnterTrack()
  })
  onShow(() => {
    isSignedIn.value = hasLoginSession()
    load()
  })

  const goOn = useWayOut()
  const { trigger: register } = useSubmitGuard(async ({ lock, unlock }) => {
    reportClickEvent('click_join_activity')
    if (!hasLoginSession())
      return openPage('/package-login/pages/login/index')
    if (!activity.value || !mayRegister(activity.value.userActivityStatus))
      return

    lock()
    try {
      const { bizId, inviteUserId, inviteType } = opened
      const { data } = await ApiModel.main.activitySignUp({ activityId: bizId, userId: getStorageOr('userId', ''), inviterId: inviteUserId, inviterType: inviteType })
      reportCustomEvent('submit_activity_signup')
      // Until the page has left, another tap would register him again.
      activity.value.userActivityStatus = UserActivityStatus.Registered
      goOn(() => openPage('/info/pages/signSuccess/index', { activityBean: data }), 0, '报名成功')
    }
    finally {
      unlock()
    }
  })

  /** The user invites his friends himself; a guest passes his own invitation on. */
  function inviter(): ActivityInvitation {
    const user = readUserInfoBean()
    return user ? { inviteUserId: storage.get('userId'), sharePhone: user.user?.phone, inviteType: InviteType.person } : opened
  }

  function shareCard() {
    const { shareTitle, shareImage } = activity.value ?? {}
    return { title: shareTitle || '活动分享', imageUrl: shareImage || '', path: activitySharePath({ ...inviter(), bizId: opened.bizId }) }
  }

  const appConfig = ref<ShareAppConfig>({})
  function invite() {
    reportClickEvent('click_share_activity')
    appConfig.value = { type: 5, ...shareCard() }
  }

  return {
    activity,
    status,
    load,
    /** Who has registered is for users who are in, or may join. */
    showsParticipants: computed(() => isSignedIn.value && !!activity.value?.storeInActivity && [0, 1].includes(activity.value.userActivityStatus)),
    register,
    appConfig,
    invite,
    shareCard,
  }
}
