/*
 * Holds the state of the mine tab: who is signed in, the level, rights, points and device, and the
 * daily sign-in. Each show refreshes the sign-in state and the kept profile, then loads the parts,
 * unless the user is a guest or just back from the scanner. The settings feed `user`, from which
 * name, avatar and hasSignedToday are computed. useEntries adds the taps, and shares the device
 * ref.
 */
import type { UserProfile } from '@/domain/account/user'
import { computed, reactive, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { hasWatch } from '@/domain/account/user'
import { defaultAvatar } from '@/features/account/avatar'
import { useEarnedPoints } from '@/features/points/useEarnedPoints'
import { usePointsBalance } from '@/features/points/usePointsBalance'
import { loadOnShow } from '@/hooks/loadOnShow'
import { onNewDay } from '@/hooks/onNewDay'
import { useAppEvent } from '@/hooks/useAppEvent'
import { useKeptRoom } from '@/hooks/useKeptRoom'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { globalData } from '@/store/globalData'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { imgUrl } from '@/utils/envConfig'
import { buildUrl } from '@/utils/route'
import { isLogin, readUserInfoBean } from '@/utils/session'
import { getStorageOr, storage } from '@/utils/storage'
import { useEntries } from './useEntries'

export function shareCard() {
  const bean = readUserInfoBean()
  return { title: '个人中心', path: buildUrl('/pages/mine/index', bean && { sharePhone: bean.user?.phone, isShare: true }) }
}

export function useMineTab() {
  const signedIn = ref(isLogin())
  const user = ref<Partial<UserProfile>>()

  const settings = useLoaded(() => useUserStore().getUserSettings())
  // An answer without a user keeps the former one. The sync flush sets `user` as soon as the data
  // arrives, so hasSignedToday is up to date before signIn unlocks.
  watch(settings.data, fresh => user.value = fresh?.user ?? user.value, { flush: 'sync' })
  const level = useLoaded(() => ApiModel.main.getUserLevelInfo({}))
  const rights = useLoaded(() => ApiModel.main.getMineRights({}))
  const points = usePointsBalance()
  const device = useLoaded(() => ApiModel.main.getHealthMainInfo({ id: getStorageOr('userId', '' as const) }))
  // "佩戴管理" is opened from here, also before the health tab was.
  watch(device.data, info => info && useWatchStatusStore().follow4GWatch(info))
  const { popup: pointsPopup, announce } = useEarnedPoints()

  loadOnShow(() => {
    // useScan sets this mark. It is read and cleared in one go, before any return, so it spares a
    // single show.
    const isBackFromScanner = globalData.unRefreshOnShow
    globalData.unRefreshOnShow = false
    signedIn.value = isLogin()
    if (!signedIn.value)
      return
    // Shows the kept profile at once, while the settings are still loading.
    user.value = readUserInfoBean()?.user ?? user.value
    if (isBackFromScanner)
      return
    for (const part of [settings, level, rights, device])
      part.load()
    // Runs whatever jfStatus says; only the balance depends on it.
    announce('plain')
    if (storage.get('jfStatus') === 1)
      points.load()
  })
  useAppEvent('updateInfo-mine', settings.load)
  useAppEvent('refresh-integral-mine', points.load)

  // Takes numbers and numeric strings: '0' and a missing value give false, '1' gives true.
  const hasSignedToday = computed(() => !!Number(user.value?.sign ?? 0))
  onNewDay(() => signedIn.value && settings.load())
  const { trigger: signIn } = useSubmitGuard(async ({ lock, unlock }) => {
    // The lock only covers a running request; this check refuses the calls after a successful one.
    if (hasSignedToday.value)
      return
    lock()
    // The reloads belong to the guarded step, so the lock holds until the new sign-in state is in.
    // The catch comes before the unlock, so a failure can be followed by another try.
    await ApiModel.main.signInSave({})
      .then(() => Promise.all([announce('signIn'), level.load(), points.load(), settings.load()]))
      .catch(failure => console.warn('签到失败', failure))
    unlock()
  })

  const avatar = computed(() => {
    if (!signedIn.value)
      return `${imgUrl}/WeChat/images/icon_user_no_login.png`
    // `||` and not `??`, because an empty avatarUrl also has to give the default picture.
    return user.value?.avatarUrl || defaultAvatar(user.value?.sex)
  })

  return {
    signedIn,
    avatar,
    name: computed(() => user.value?.name ?? '--'),
    hasSignedToday,
    signIn,
    pointsPopup,
    pointsText: computed(() => points.text.value.toUpperCase()),
    level: reactive(level),
    keepsLevelRoom: useKeptRoom('member-level', level.status, () => !level.data.value),
    rights: reactive(rights),
    device: reactive(device),
    hasWatch: computed(() => hasWatch(device.data.value ?? {})),
    ...useEntries(device.data),
  }
}
