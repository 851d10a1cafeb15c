import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { bodyProblem, weightProblem } from '@/domain/account/body'
import { historyParamsOf, historySummaryOf } from '@/domain/account/medicalHistory'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useBodyData } from '@/package-health/components/bodyData/useBodyData'
import { useUserStore } from '@/store/modules/user'
import { openPage, replacePage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { goToLogin } from '@/utils/tools/navigation'

export function useBasicInfo() {
  const { form, profile, status, load } = useBodyData()
  const goOn = useWayOut()
  const tellProblem = useFormProblem()

  function openHistory() {
    openPage('/package-health/pages/medical-history/index', { params: { ...historyParamsOf(profile.value ?? {}), isSave: true, formType: 1, userId: storage.get('user-id') } })
  }

  const { trigger: confirm } = useSubmitGuard(async ({ lock, unlock }) => {
    const complaint = bodyProblem(form.value) || weightProblem(form.value.weight)
    if (complaint)
      return tellProblem(complaint)
    const id = storage.get('user-id')
    if (!id) {
      toast('登录状态已过期，请重新登陆')
      return goOn(goToLogin, 1500)
    }

    lock()
    try {
      await ApiModel.main.updateUserInfo({ id, ...form.value })
    }
    catch {
      return unlock()
    }
    await useUserStore().refreshProfile({ id, ...form.value })
    unlock()
    goOn(() => replacePage('/package-health/pages/bluetooth-scan/index', { type: 'WATCH' }), 0, '保存成功')
  })

  return { form, status, load, historySummary: computed(() => historySummaryOf(profile.value ?? {})), openHistory, confirm }
}
