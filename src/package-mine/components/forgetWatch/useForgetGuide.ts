/*
 * Supplies the guides that tell the user how to make his phone forget a watch, and the confirming
 * action for two of them. `useForgetGuide` builds text and pictures from the purpose and the page
 * query. The unbind and remove guides add a guarded action to it, and both leave by
 * `leaveWatchPages`.
 */
import type { PageQuery } from '@/utils/route'
import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { ApiModel } from '@/api/model'
import { unbindWatch } from '@/features/devices/unbindWatch'
import { READING_TIME_MS, useDeviceDeletion } from '@/features/devices/useDeviceDeletion'
import { useOpener } from '@/hooks/useOpener'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { imgUrl } from '@/utils/envConfig'
import { leavePage } from '@/utils/leavePage'
import { readQuery } from '@/utils/route'

type Purpose = 'unbind' | 'remove' | 'ignore'

export interface ForgetGuide {
  tip: string
  firstStep: string
  pictures: string[]
  /** It ends in a button that acts once the user has ticked; otherwise it only leads back for another try. */
  needsTick: boolean
}

const TIPS: Record<Purpose, string> = {
  unbind: '设备已解绑，但仍与手机连接，如需完全解绑此设备，请完成以下操作',
  remove: '设备已删除，但仍与手机连接，如需完全删除此设备，请完成以下操作',
  ignore: '请核实手环/手表是否曾经被苹果手机绑定过，如之前被苹果手机绑定过，请完成以下操作',
}

/** Past the page of the watch, which is gone now. */
function leaveWatchPages() {
  // The count includes the current page: from list, detail and guide, going back by 2 lands on the
  // list. With two pages or fewer there is no page that far below, so `leavePage` takes over.
  if (getCurrentPages().length > 2)
    uni.navigateBack({ delta: 2 })
  else
    leavePage()
}

export function useForgetGuide(purpose: Purpose) {
  const query = ref<PageQuery>({})
  onLoad(options => query.value = readQuery(options))
  const user = useUserStore()

  // The query is empty until the page loads; being computed, the guide changes from the fallback
  // name to the real one by itself.
  const guide = computed((): ForgetGuide => {
    const deviceName = query.value.deviceName || (purpose === 'unbind' ? 'HUAWEI xx xx xx' : '当前设备')
    // Any of the three may name the brand, and `join` turns absent ones into empty text. Unbinding
    // is excluded first, as its fallback name would match by itself.
    const showsHuawei = purpose !== 'unbind' && /huawei/i.test([query.value.deviceType, deviceName, user.userInfo?.deviceType].join())
    const pictures = [1, 2].map(step => `${imgUrl}/${showsHuawei ? 'huawei-step' : 'step'}_${step}.png`)
    const firstStep = `1.在手机“设置”>“蓝牙”>“我的设备”中找到“${deviceName}”，点击右侧的“i”。`
    return { tip: TIPS[purpose], firstStep, pictures, needsTick: purpose !== 'ignore' }
  })

  return { query, guide }
}

export function useUnbindGuide() {
  const { query, guide } = useForgetGuide('unbind')
  const goOn = useWayOut()
  const opener = useOpener()

  const { trigger: confirm } = useSubmitGuard(async ({ lock, unlock }) => {
    // Locked until the unbinding is refused or fails. After a success it stays locked, so another
    // tap while the toast is read cannot unbind twice.
    lock()
    // Why a request failed, the request client has said.
    if (!await unbindWatch(query.value.deviceMac ?? '').catch(() => false))
      return unlock()
    goOn(leaveWatchPages, READING_TIME_MS)
    // Sent at once rather than on leaving, so the opener hears of it while the toast is still
    // being read.
    opener.tell('updateBindStatus')
  })

  return { guide, confirm }
}

export function useRemoveGuide() {
  const { query, guide } = useForgetGuide('remove')
  // The request is wrapped in a function because the id is not known during setup; it is read from
  // the query when the deletion runs.
  const { trigger: confirm } = useDeviceDeletion(() => ApiModel.device.DeleteDevice({ id: query.value.id }), leaveWatchPages)
  return { guide, confirm }
}
