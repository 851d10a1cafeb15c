import type { BodyScanCode } from '@/domain/account/scannedCode'
import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { bodyDataOf, isWithin } from '@/domain/account/body'
import { readBodyScanCode } from '@/domain/account/scannedCode'
import { emitAppEvent } from '@/events'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { getAge } from '@/utils/DateUtils'
import { openPage, readJsonQuery, readQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'

/** What the analyser can measure: years and centimetres. */
const AGES = [5, 70] as const
const HEIGHTS = [110, 205] as const

/** Who has stood on the body-composition analyser. What is changed here goes to its vendor, not into the profile. */
export function useAnalyserUser() {
  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const user = readUserInfoBean()?.user
  const { sex, birthday, height } = bodyDataOf(user)
  const form = reactive({ userName: user?.name ?? '', phone: user?.phone ?? '', sex, birthday, height })
  /** Null when the page was opened without the code of a measurement. */
  const code = ref<BodyScanCode | null>()

  onLoad(query => code.value = readBodyScanCode(readJsonQuery<string>(readQuery(query).deviceInfo) ?? ''))

  function problem() {
    if (!form.userName.trim())
      return '请输入姓名'
    if (!form.phone)
      return '请输入电话号码'
    if (!form.birthday)
      return `请选择您的出生日期（${AGES.join('-')}周岁）`
    if (!isWithin(getAge(form.birthday), ...AGES))
      return `出生日期选择范围为${AGES[0]}岁至${AGES[1]}岁之间`
    if (!form.height)
      return `请填写您的身高（${HEIGHTS.join('～')}厘米）`
    return isWithin(form.height, ...HEIGHTS) ? '' : `身高填写范围为${HEIGHTS.join('至')}厘米之间`
  }

  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const complaint = problem()
    if (complaint)
      return tellProblem(complaint)
    const { phone: mobile, sex, height, birthday } = form
    const thirdUid = user!.userCode
    lock()
    await ApiModel.setting.bindUserForDevice({ scanId: code.value!.scan_id, deviceId: code.value!.device_id, thirdUid, mobile, sex, height, birthday }).finally(unlock)
    emitAppEvent('updateInfo-mine', '')
    goOn(() => openPage('/setting/pages/binderSuccess/binderSuccess', { mobile, third_uid: thirdUid }), 0, '提交成功')
  })

  return { form, code, submit }
}
