/*
 * Takes a scale's address and name from the page query, lets the user check his body data, then
 * binds the scale and saves that data in one submit. The two requests run in order, and the first
 * failure becomes the text shown to him. On success he goes on to measure or back to the health
 * tab, depending on `bindMethod`. The profile in the user store is refreshed as soon as the scale
 * is bound, even if saving failed.
 */
import { onLoad } from '@dcloudio/uni-app'
import { reasonOf } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { bodyProblem } from '@/domain/account/body'
import { MeterKind } from '@/domain/devices/meters'
import { useFormProblem } from '@/hooks/useFormProblem'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useBodyData } from '@/package-health/components/bodyData/useBodyData'
import { useUserStore } from '@/store/modules/user'
import { leavePage } from '@/utils/leavePage'
import { readQuery, replacePage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

export function useScaleBinding() {
  const { form, status, load } = useBodyData()
  const goOn = useWayOut()
  const tellProblem = useFormProblem()
  let mac = ''
  let name = ''
  /** He came to weigh himself, not just to add a device. */
  let goesOnToMeasure = true

  onLoad((options) => {
    const query = readQuery(options)
    mac = query.mac ?? ''
    name = query.deviceName ?? ''
    // Only '2' turns measuring off. A query without `bindMethod` gives NaN, which differs from 2,
    // so measuring stays on.
    goesOnToMeasure = Number(query.bindMethod) !== 2
    if (!mac) {
      toast('请传入体脂秤设备 mac 地址')
      goOn(leavePage, 1000)
    }
  })

  /** What went wrong; empty when both are done. */
  async function bindAndSave() {
    // Read before the first request, so what is typed while binding runs does not get into the
    // saved body.
    const { sex, height, birthday, birthdayType } = form.value
    const id = storage.get('user-id')
    try {
      // The match is case-sensitive: 'VE-Vadiz' sends 'VE', 'GBF-1' sends an empty string.
      await ApiModel.device.BindDeviceBySn({ mac, deviceType: MeterKind.Scale, modelType: name.includes('VE') ? 'VE' : '' })
    }
    catch (failure) {
      return reasonOf(failure) || '绑定失败'
    }
    const body = { id, sex, height, birthday, birthdayType }
    try {
      await ApiModel.user.SaveUserBaseInfo(body)
    }
    catch (failure) {
      // The scale stays bound, also if he leaves it at that.
      useUserStore().refreshProfile({ id, bodyFatMac: mac })
      return reasonOf(failure) || '保存失败'
    }
    // The scale computes with it.
    await useUserStore().refreshProfile({ ...body, bodyFatMac: mac })
    return ''
  }

  const { trigger: submit } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    // The first non-empty text ends the chain, so nothing is requested without an address or with
    // a bad body. `bindAndSave` returns its failures as text too and fits the same chain.
    const problem = (mac ? bodyProblem(form.value) : '请选择体脂秤设备') || await bindAndSave()
    if (problem) {
      // Unlocked only on a problem. After a success the lock stays on, or a tap during the second
      // before leaving would bind again.
      unlock()
      return tellProblem(problem)
    }
    if (goesOnToMeasure) {
      goOn(() => replacePage('/package-health/pages/body-fat-measure/index'), 0, '绑定成功')
    }
    else {
      toast('绑定成功')
      goOn(() => uni.switchTab({ url: '/pages/health/index' }), 1000)
    }
  })

  return { form, status, load, submit }
}
