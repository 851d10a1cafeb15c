/*
 * Fills and checks the form before a self check, then opens the hosted test. Whether somebody is
 * signed in is settled once, when the composable is called. A guest goes straight to the test,
 * while a signed-in user's values are checked, saved and written back to the stored profile first.
 * Both ways end in the same link, which carries sex, user id and the inviter's phone.
 */
import { reactive } from 'vue'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { bodyDataOf, heightProblem, weightProblem } from '@/domain/account/body'
import { emitAppEvent } from '@/events'
import { hostedTests } from '@/features/assessments/hostedTests'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { globalData } from '@/store/globalData'
import { useUserStore } from '@/store/modules/user'
import { replacePage } from '@/utils/route'
import { hasLoginSession, readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'

/** A guest tells only his sex. Whoever is signed in brings his height and weight up to date, and his sex when his profile lacks it. */
export function useSelfCheckStart() {
  const isGuest = !hasLoginSession()
  const profile = isGuest ? undefined : readUserInfoBean()?.user
  const { sex, height, weight } = bodyDataOf(profile)
  const form = reactive({ sex, height, weight })

  // Gives the first complaint, height before weight: height 260 with no weight yields '请输入体重'.
  function problem() {
    if (!form.height)
      return '请输入身高'
    if (heightProblem(form.height))
      return heightProblem(form.height)
    return form.weight ? weightProblem(form.weight) : '请输入体重'
  }

  async function save() {
    // Read once, before the first await, so that the update and the refresh name the same user
    // even if somebody else signs in meanwhile.
    const id = storage.get('userId')
    await ApiModel.main.updateUserInfo({ id, ...form }).catch(toastFailure('提交失败'))
    emitAppEvent('updateInfo-health', 'updateInfo-health')
    emitAppEvent('updateInfo-mine', 'updateInfo-mine')
    // The next check fills its form from the stored profile.
    await useUserStore().refreshProfile({ id, ...form })
  }

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const message = !isGuest && problem()
    if (message)
      return tellProblem(message)
    // Held from before the save until the page is replaced; only a failure releases it, with the
    // form still filled in.
    lock()
    try {
      if (!isGuest)
        await save()
    }
    catch (failure) {
      console.warn('提交失败', failure)
      return unlock()
    }
    const link = hostedTests.selfCheck({ sex: form.sex, userId: storage.get('userId'), sharePhone: globalData.invitePhone })
    // Replaces this page, so going back from the test does not return to the form.
    goOn(() => replacePage('/package-health-self/pages/healthSelfH5/healthSelfH5', { link }))
  })

  // `asksSex` is fixed at the start, so the question does not vanish once a sex is chosen.
  return { isGuest, asksSex: !profile?.sex, form, submit }
}
