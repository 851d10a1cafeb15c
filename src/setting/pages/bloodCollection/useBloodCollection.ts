import type { Sex } from '@/domain/account/user'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { useFormProblem } from '@/hooks/useFormProblem'
import { usePageQuery } from '@/hooks/usePageQuery'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { replacePage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'

function problemOf({ realName, phone }: { realName: string, phone: string }) {
  if (!realName)
    return '请输入姓名'
  if (!phone)
    return '请输入手机号码'
  return phone.length === 11 ? '' : '请输入正确手机号码'
}

export function useBloodCollection() {
  const query = usePageQuery()
  const form = ref({ realName: '', phone: '', sex: String(readUserInfoBean()?.user?.sex || '1') as Sex })

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    const problem = problemOf(form.value)
    if (problem)
      return tellProblem(problem)
    lock()
    await ApiModel.main.saveBloodCollection({ ...form.value }).catch((failure) => {
      unlock()
      throw failure
    })
    toast('预约成功', { icon: 'success' })
    // Without a list under it, the page makes way for one.
    if ((query.value?.formType ?? '1') !== '1')
      return goOn(() => replacePage('/setting/pages/bloodCollectionList/bloodCollectionList'))
    emitAppEvent('refreshBloodCollection', 'refreshBloodCollection')
    goOn(leavePage)
  })

  return { form, submit }
}
