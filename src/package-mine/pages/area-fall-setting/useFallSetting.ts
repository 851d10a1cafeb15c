/*
 * Holds the state of the fall alarm page: the chosen member, his settings as a form, and what he
 * has set up for alarms to reach someone. Choosing a member makes both answers load, and the form
 * follows the settings. A save first goes through `isAgreed`, which warns or leads the user
 * elsewhere, and then sends the form. What the toast claims depends on whether an alarm could
 * reach anyone.
 */
import type { AlertTarget, FallWarningSettings, GuardActivationInfo } from '@/domain/safety/guarding'
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref, watch } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { alertTargetsIn } from '@/domain/safety/guarding'
import { isOn4G } from '@/domain/watch/lite4G'
import { loadOnShow } from '@/hooks/loadOnShow'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { LOCATION_OFF_FOR_MEMBER, NO_BUTLER, NO_CONTACT_FOR_MEMBER } from '@/package-mine/components/guarding/notices'
import { useGuardedMembers, useMemberAnswer } from '@/package-mine/components/guarding/useGuardedMembers'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

interface Form {
  isOn: boolean
  targets: AlertTarget[]
  grade: number
}

/** Of a member who has set nothing yet. */
const fresh = (): Form => ({ isOn: true, targets: ['EMERGENCY'], grade: 4 })

/**
 * The switch is reversed on the server: 0 is on and 1 is off. A grade of 0 or none becomes the
 * default 4.
 */
function formOf({ fallSwitch, alertTargets, fallGrade }: FallWarningSettings): Form {
  return { isOn: isOn4G(fallSwitch), targets: alertTargetsIn(alertTargets), grade: fallGrade || fresh().grade }
}

export function useFallSetting() {
  const dialog = ref<Modal>()
  const guarded = useGuardedMembers()
  const { memberId, isSelf, activation } = guarded
  const settings = useMemberAnswer(memberId, ApiModel.user.GetFallWarningInfo)
  const form = reactive(fresh())

  // In sync, so the form changes together with the answer. With the usual flush it would hold the
  // values of the previous member for a moment after a switch. No answer, or one without data,
  // gives the defaults.
  watch(settings.answer, answer => Object.assign(form, answer?.data ? formOf(answer.data) : fresh()), { flush: 'sync' })
  /** Until his own answers have come, nothing of a member is shown or saved. */
  const isReady = computed(() => memberId() ? !!(settings.answer.value && activation.answer.value) : guarded.status.value === 'loaded')
  // Never says 'loaded': whether the form may be shown is for `isReady` to tell.
  const status = computed(() => [guarded, settings, activation].some(({ status }) => status.value === 'failed') ? 'failed' : 'loading')

  onLoad(guarded.load)
  // Apart from the settings, because the pages that `leadTo` opens are where the user changes this
  // answer.
  loadOnShow(activation.load)

  async function retry() {
    // Without a member it is the list that is missing. Otherwise only what has no answer is asked
    // for again, so settings that have come are not loaded over the user's edits.
    if (!memberId())
      return guarded.load()
    await Promise.all([settings, activation].filter(({ answer }) => !answer.value).map(({ load }) => load()))
  }

  /** Resolves when the user has closed the notice, with true when by its button. */
  const notify = (content: string, confirmText: string) => new Promise<boolean>((complete) => {
    dialog.value?.showModal({ content, confirmText, showCancel: false, clickMaskClose: true, complete })
  })

  /** Leads the user to what only he himself can set up. Nothing is saved before. */
  async function leadTo(content: string, confirmText: string, path: string, query?: object) {
    if (await notify(content, confirmText))
      openPage(path, query)
    // False also when the notice was closed without its button, so the save ends in both cases.
    return false
  }

  /** Tells of whatever keeps an alarm from reaching those who were chosen. */
  async function isAgreed({ isLocation, hasButler, hasEmergencyContact }: Partial<GuardActivationInfo>) {
    // What the user lacks himself, a contact or the location, ends the save. The same lack of
    // another member is only told, as the user can't set it up for him, and a missing butler ends
    // nothing. Several notices come one after another.
    if (form.targets.includes('EMERGENCY') && !hasEmergencyContact) {
      if (isSelf.value)
        return leadTo('当前用户未设置紧急联系人,请设置后再操作', '去设置', '/package-health-self/pages/improve-user-info/index')
      await notify(NO_CONTACT_FOR_MEMBER, '我知道了')
    }
    if (form.targets.includes('BUTLER') && !hasButler)
      await notify(isSelf.value ? '当前用户未设置管家，将无法向管家发送提醒' : NO_BUTLER, '我知道了')
    // Location matters only to an alarm that is on, whereas contact and butler are checked in any
    // case. It may come as a text, and a missing one becomes NaN, which counts as off.
    if (form.isOn && Number(isLocation) !== 1) {
      if (isSelf.value)
        return leadTo('用户手表位置授权未打开,需打开手表位置授权', '去授权', '/package-mine/pages/watch-position-auth/index', { isLocation })
      await notify(LOCATION_OFF_FOR_MEMBER, '我知道了')
    }
    return true
  }

  function reachesSomeone({ isLocation, hasButler, hasEmergencyContact }: Partial<GuardActivationInfo>) {
    // Without the location nobody is reached. With it, one target that is both chosen and set up
    // is enough: EMERGENCY and BUTLER with only a butler gives true.
    return Number(isLocation) === 1 && ((hasEmergencyContact && form.targets.includes('EMERGENCY')) || (hasButler && form.targets.includes('BUTLER')))
  }

  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    const targetUserId = memberId()
    if (!targetUserId)
      return toast('请选择用户')
    if (!form.targets.length)
      return toast('至少选择一个提醒对象')
    // An answer without data counts as nothing set up, so the notices appear rather than being
    // skipped.
    const setUp = activation.answer.value?.data ?? {}
    if (!await isAgreed(setUp))
      return
    // Only after the notices, as any of them may still end the save. It is unlocked after a
    // failure too.
    lock()
    // Whoever can't be told yet stays among the targets, so that he is told once he can.
    await ApiModel.user.SaveFallWarningInfo({ targetUserId, fallSwitch: form.isOn ? 0 : 1, fallGrade: form.grade, alertTargets: form.targets.join(), loading: { title: '正在保存', mask: true } })
      .then(() => toast(form.isOn && !reachesSomeone(setUp) ? '已保存，但告警尚未生效' : '保存成功'), failure => explainFailure(failure, '保存失败'))
      .finally(unlock)
  })

  // With no member chosen, the records are those of the signed-in user.
  const openRecords = () => openPage('/package-mine/pages/area-fall-setting/alarm-record', { targetUserId: memberId() ?? storage.get('user-id') })

  return { ...guarded, dialog, form, isReady, status, retry, save, openRecords }
}
