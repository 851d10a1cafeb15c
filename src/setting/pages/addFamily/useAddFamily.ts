import { onShow } from '@dcloudio/uni-app'
import { reactive } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

const TOAST_MS = 1000
const BACK_AFTER_MS = 1040

export function useAddFamily() {
  const { data: applyCount, load } = useLoaded(() => ApiModel.setting.getApplyCount())
  onShow(load)

  const form = reactive({ name: '', relationship: '', phone: '' })
  const goOn = useWayOut()

  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    const application = { ...form, name: form.name.trim(), phone: form.phone.trim() }
    if (!application.name)
      return toast('请输入称呼')
    if (!application.relationship)
      return toast('请选择关系')
    if (!application.phone)
      return toast('请输入手机号')

    lock()
    try {
      await ApiModel.setting.addFamilyData(application)
    }
    catch (failure) {
      unlock()
      throw failure
    }
    toast('提交成功', { icon: 'success', duration: TOAST_MS })
    goOn(leavePage, BACK_AFTER_MS)
  })

  return { applyCount, form, save, openApplications: () => openPage('/setting/pages/applyFamilyRecord/applyFamilyRecord') }
}
