import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { readQuery, replacePage } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

interface Activation { password: string, name: string, idCard: string, phone: string }

function activationProblem({ password, name, idCard, phone }: Activation) {
  if (!password)
    return '密码不能为空'
  if (password.length !== 12)
    return '密码只能为12位'
  if (!name)
    return '姓名不能为空'
  if (!idCard)
    return '身份证不能为空'
  if (!phone)
    return '手机号不能为空'
  return phone.length === 11 ? '' : '手机号格式有误'
}

export function useActivation() {
  const phone = readUserInfoBean()?.user?.phone ?? ''
  const form = ref({ password: '', name: '', idCard: '' })
  onLoad(query => form.value.password = readQuery(query).pwd ?? '')

  /** A card can't be activated twice: when its service doesn't open at once, the next tap only asks for that. */
  let activated = ''

  /** The service's own page, once the card is active. */
  async function activateCard(activation: Activation) {
    const userId = storage.get('userId')!
    if (activated !== activation.password) {
      const { data: isActive } = await ApiModel.main.activeTrimethylateGoods({ userId, ...activation })
      if (isActive !== true)
        return toast('激活失败，请核对密码、姓名和身份证号')
      activated = activation.password
      emitAppEvent('refresh-mine-rights-records')
    }
    const { data: service } = await ApiModel.main.getTrimethylateService({ userId })
    return service?.url || toast('已激活，服务暂时无法打开，请稍后再试')
  }

  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  const { trigger: activate } = useSubmitGuard(async ({ lock, unlock }) => {
    const activation = { ...form.value, phone }
    const problem = activationProblem(activation)
    if (problem)
      return tellProblem(problem)
    lock()
    const link = await activateCard(activation).catch((failure) => {
      unlock()
      throw failure
    })
    if (!link)
      return unlock()
    emitAppEvent('closeDetail', activation.password)
    goOn(() => {
      emitAppEvent('closeList', '')
      replacePage('/package-other/pages/h5/h5', { link, title: '三甲一卡通' })
    }, 0, '激活成功')
  })

  return { form, phone, activate }
}
