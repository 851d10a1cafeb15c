import { onLoad } from '@dcloudio/uni-app'
import { reactive } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { paramSettingOf, sosParamsOf } from '@/domain/care/sensors'
import { emitAppEvent } from '@/events'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { readJsonQuery, readQuery } from '@/utils/route'
import { toast } from '@/utils/toast'

export function useSosParams() {
  let id = ''
  const form = reactive(sosParamsOf([]))
  const goOn = useWayOut()

  onLoad((rawQuery) => {
    const query = readQuery(rawQuery)
    id = query.id ?? ''
    const setting = readJsonQuery(query.data)
    if (query.data && setting === undefined)
      console.warn('解析参数设置失败')
    Object.assign(form, sosParamsOf(setting))
  })

  const { trigger: save } = useSubmitGuard(async ({ lock, unlock }) => {
    if (!form.phone1)
      return toast('请输入紧急联系人1')
    lock()
    const sent = { id, ...form }
    try {
      await ApiModel.main.sosParamSetting(sent)
      emitAppEvent('careSensorSaved', { id, paramSetting: paramSettingOf(sent) })
      toast('设置成功', { icon: 'success' })
      goOn(leavePage, 1000)
    }
    catch (failure) {
      explainFailure(failure, '设置失败')
      unlock()
    }
  })

  return { form, save }
}
