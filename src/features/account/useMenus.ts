/*
 * Builds the rows of the settings menu and of the account safety menu for the page set that the
 * caller names. `pageSets` supplies what differs between sets: the addresses, the profile, the
 * optional rows and how cancelling an account goes. Each function returns `rows` with a `dialog`
 * ref, which the page has to fill with its modal; while it is empty, the questions are not asked
 * and nothing follows from them. Logging out and cancelling the account both end in the user
 * store's `logout`.
 */
import type { PageSetName } from './pageSets'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { CANCELLATION_NOTICE } from '@/domain/account/account'
import { loadOnShow } from '@/hooks/loadOnShow'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useUserStore } from '@/store/modules/user'
import { openPage } from '@/utils/route'
import { runningVersion } from '@/utils/tools/system'
import { pageSets } from './pageSets'

export interface MenuRow {
  title: string
  /** A class. The address of a picture may take its place. */
  icon?: string
  picture?: string
  isNew?: boolean
  value?: string
  /** A row without it has no arrow. */
  open?: () => unknown
  /** It ends the session, and stands apart from the others. */
  isExit?: boolean
}

export function useSettings(setName: PageSetName) {
  const set = pageSets[setName]
  const dialog = ref<Modal>()

  const isShown = usePageShown()
  // `finally(unlock)` also runs when the lookup fails, so the row can be tapped again.
  const { trigger: openWatchLocation } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    const { data } = await ApiModel.main.findLocationForWatch({ userId: set.userId() }).finally(unlock)
    // The user may have left while the answer was on its way; a page opened then would land on top
    // of another one.
    if (isShown.value)
      openPage(set.urls.watchLocation, { isLocation: data?.isLocation })
  })

  async function askToLogOut() {
    if (await dialog.value?.showModal({ content: set.logoutQuestion }))
      await useUserStore().logout()
  }

  // An optional row is spread from a list of one or none, so a row left out leaves no gap.
  const rows = computed((): MenuRow[] => [
    { title: '账号与安全', icon: 'i-tabler-shield-lock', open: () => openPage(set.urls.accountSafety) },
    ...set.listsWatchLocation(set.profile()?.watchType) ? [{ title: '手表位置授权', icon: 'i-tabler-map-pin', open: openWatchLocation }] : [],
    { title: '用户协议', icon: 'i-tabler-file-text', open: () => openPage(set.urls.userAgreement) },
    { title: '隐私协议', icon: 'i-tabler-eye-check', open: () => openPage(set.urls.privacyAgreement) },
    ...set.listsVersion ? [{ title: '当前版本', icon: 'i-tabler-info-circle', value: runningVersion() }] : [],
    { title: '退出登录', icon: 'i-tabler-logout', open: askToLogOut, isExit: true },
  ])

  return { rows, dialog }
}

export function useAccountSafety(setName: PageSetName) {
  const { urls, profile, userId, cancellation: { send, swapsButtons, failedText } } = pageSets[setName]
  const dialog = ref<Modal>()

  // Filled by the `loadOnShow` callback; the phone row is computed from it and follows.
  const phone = ref<string>()
  loadOnShow(() => phone.value = profile()?.phone)

  async function cancelAccount() {
    try {
      await send({ id: userId() })
    }
    catch (failure) {
      // Returning here keeps the session, since the account still exists. Without a `failedText`
      // the failure passes silently.
      return failedText && explainFailure(failure, failedText)
    }
    await useUserStore().logout()
  }

  // With `swapsButtons`, "确定" is the cancelling button: a tap on it gives `complete` false, and
  // `confirmed || cancelAccount()` goes on to cancel the account. "取消" gives true and stops there.
  function askToCancelAccount() {
    const question = { content: CANCELLATION_NOTICE, alignStyle: 'left' } as const
    // Never by the promise: it is false also for a dialog that was replaced or closed, which would delete the account.
    dialog.value?.showModal(swapsButtons
      ? { ...question, cancelText: '确定', confirmText: '取消', complete: confirmed => confirmed || cancelAccount() }
      : { ...question, success: cancelAccount })
  }

  const rows = computed((): MenuRow[] => [
    { title: '修改密码', icon: 'i-tabler-lock', open: () => openPage(urls.password) },
    { title: '更换手机号', icon: 'i-tabler-device-mobile', value: phone.value, open: () => openPage(urls.phone) },
    { title: '电子协议', icon: 'i-tabler-writing-sign', open: () => openPage(urls.electronicProtocol) },
    { title: '账号注销', icon: 'i-tabler-user-x', open: askToCancelAccount, isExit: true },
  ])

  return { rows, dialog }
}
