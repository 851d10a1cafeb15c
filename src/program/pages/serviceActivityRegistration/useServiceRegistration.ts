import type { HttpAnswer } from '@/api/types'
import type { ServiceActivity } from '@/domain/activities/serviceActivity'
import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { isMale } from '@/domain/account/user'
import { ApplicationType } from '@/domain/activities/serviceActivity'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePages } from '@/utils/leavePage'
import { readJsonQuery, readQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'

const SUCCESS_MS = 1040

export function useServiceRegistration() {
  const { name = '', age, sex, phone = '' } = readUserInfoBean()?.user ?? {}
  const form = reactive({ name: name ?? '', age: String(age ?? '') })
  const activity = ref<ServiceActivity>()
  let target = { userId: '', activityId: 0, type: ApplicationType.User }

  onLoad((raw) => {
    const { userId = '', activityType, data } = readQuery(raw)
    activity.value = readJsonQuery<ServiceActivity>(data)
    const type = Number(activityType) === ApplicationType.Volunteer ? ApplicationType.Volunteer : ApplicationType.User
    target = { userId, activityId: activity.value?.id ?? 0, type }
    uni.setNavigationBarTitle({ title: type === ApplicationType.Volunteer ? '志愿者报名' : '用户报名' })
  })

  const { data: organization, load } = useLoaded(() => ApiModel.main.getMyOrganizationInfo())
  load()

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const userName = form.name.trim()
    if (!userName)
      return tellProblem('请填写姓名')
    if (!form.age)
      return tellProblem('请填写年龄')

    lock()
    try {
      await ApiModel.programNet.actitvityApplyFor({ ...target, userName, age: form.age })
    }
    catch (failure) {
      const { data } = failure as Partial<HttpAnswer>
      toast(data ? data.msg || '提交失败' : '网络错误')
      return unlock()
    }
    toast('提交成功', { icon: 'success', duration: 1000 })
    // It stays locked: the page is about to close, and the detail under it with it.
    goOn(() => leavePages(2), SUCCESS_MS)
  })

  return { form, activity, sexText: sex ? isMale(sex) ? '男' : '女' : '--', phone, organization, submit }
}
