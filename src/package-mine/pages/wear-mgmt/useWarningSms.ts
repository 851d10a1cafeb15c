import type { Ref } from 'vue'
import type { FeatureRow } from './featureRow'
import type { Modal } from '@/hooks/useModalPromise'
import { onShow } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { toast } from '@/utils/toast'
import { subjects } from './subjects'
import { BACK_END_TEXTS } from './useSetting'

/** The row that stands in a list's table for the switch of `useWarningSms`. */
export const WARNING_SMS = subjects.sms

/** Of the messages that the back end can send. */
const WARNING = 1

const ADVICE = '关闭此功能后，将不再收到一级、二级、三级手机预警短信，请谨慎选择！'

/** The messages by which the wearer's phone warns him. He signs with his hand to do without them. */
export function useWarningSms(dialog: Ref<Modal | undefined>, signature: Ref<{ show: () => void } | undefined>) {
  const { data: isOn, load } = useLoaded(async () => ({ data: Number((await ApiModel.device.SmsSettingList()).data?.[WARNING]) === 1 }))
  onShow(load)

  const { trigger: send, locked } = useSubmitGuard(async ({ lock, unlock }, wanted: boolean, request: () => Promise<unknown>) => {
    lock()
    try {
      await request()
      isOn.value = wanted
      toast('设置成功')
      // Drops an older answer that is still on its way.
      load()
    }
    catch (failure) {
      console.warn('设置预警短信失败', failure)
      explainFailure(failure, BACK_END_TEXTS.notSaved)
    }
    unlock()
  })

  async function toggle() {
    if (isOn.value === undefined)
      await load()
    else if (!isOn.value)
      await send(true, () => ApiModel.device.SmsSettingOpen({ type: WARNING, state: 1 }))
    else if (await dialog.value?.showModal({ title: '温馨提示', content: ADVICE }))
      signature.value?.show()
  }

  const switchOff = (signaturePath: string) => send(false, () => ApiModel.device.SmsSettingClose({ type: WARNING, state: 0 }, signaturePath))

  const row = computed((): FeatureRow => ({ ...WARNING_SMS, hasSwitch: true, isOn: isOn.value, isDisabled: locked.value, tap: toggle }))
  return { row, switchOff }
}
