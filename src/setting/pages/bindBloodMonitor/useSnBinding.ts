import type { MeterHolder, SnDeviceInfo } from '@/domain/devices/meters'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { holderOf } from '@/domain/devices/meters'
import { emitAppEvent } from '@/events'
import { backAfterBind } from '@/features/devices/backAfterBind'
import { scanMeterCode } from '@/features/devices/scanMeterCode'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { readQuery } from '@/utils/route'
import { readUserInfoBean } from '@/utils/session'
import { toast } from '@/utils/toast'

export function useSnBinding() {
  const sn = ref('')
  /** What the dialog is about. It keeps the number that was looked up, since the field can be changed meanwhile. */
  const found = ref<SnDeviceInfo & { holder?: MeterHolder }>()
  const isAsking = ref(false)
  const goOn = useWayOut()

  onLoad(query => sn.value = readQuery(query).snCode ?? '')

  async function scan() {
    sn.value = (await scanMeterCode())?.text ?? sn.value
  }

  const { trigger: bind, locked: isBinding } = useSubmitGuard(async ({ lock, unlock }) => {
    isAsking.value = false
    lock()
    const { sn, deviceType } = found.value!
    if (!await ApiModel.main.bindDevSN({ sn, deviceType }).catch(() => {}))
      return unlock()
    emitAppEvent('bindBloodMonitor-device', { msg: 'device' })
    emitAppEvent('bindBloodMonitor-home', { msg: 'home' })
    emitAppEvent('bindBloodMonitor-list', { msg: 'list' })
    goOn(() => backAfterBind('绑定成功'), 0, '绑定成功')
  })

  const { trigger: lookUp } = useSubmitGuard(async ({ lock, unlock }) => {
    const typed = sn.value.trim()
    if (!typed)
      return toast('请输入SN号')
    if (isBinding.value)
      return
    lock()
    const answer = await ApiModel.main.findDeviceBySn({ sn: typed }).catch(() => {})
    unlock()
    if (!answer)
      return
    if (!answer.data)
      return toast('SN号不存在')
    found.value = { ...answer.data, sn: typed, holder: holderOf(answer.data, readUserInfoBean()?.user?.id) }
    isAsking.value = true
  })

  return { sn, found, isAsking, scan, lookUp, bind }
}
