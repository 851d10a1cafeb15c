/*
 * Offers the ways to add a device: a watch, a meter found over Bluetooth, or a mattress bound by
 * its scanned code. The watch is refused when the page's query says that one is bound already. A
 * mattress passes from camera permission to scan, number and binding, and the page is left only
 * when all of these succeed.
 */
import type { Modal } from '@/hooks/useModalPromise'
import { onLoad } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { MeterKind } from '@/domain/devices/meters'
import { mattressSnIn } from '@/domain/devices/scan'
import { addWatch } from '@/features/devices/addWatch'
import { INVALID_CODE } from '@/features/devices/scanMeterCode'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { leavePage } from '@/utils/leavePage'
import { checkCameraPermission } from '@/utils/permissionNew/checks'
import { openPage, readQuery } from '@/utils/route'
import { scanCode } from '@/utils/scanCode'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

/** True once a mattress is bound. */
async function scanAndBindMattress() {
  // A check that rejects counts as a refusal.
  if (!await checkCameraPermission().catch(() => false))
    return
  const code = await scanCode({ whenRefused: '请在设置中打开相机的权限' })
  if (code === undefined)
    return
  const sn = mattressSnIn(code)
  if (!sn)
    return toast(INVALID_CODE)
  // The caller looks only at whether the result is truthy, so each failing path has to end in a
  // falsy value.
  return ApiModel.device.BindDeviceBySn({ sn, deviceType: MeterKind.Mattress }).then(() => true, failure => explainFailure(failure, '绑定失败'))
}

export function useDeviceTypes() {
  const dialog = ref<Modal>()
  const showBed = storage.get('showBed') === 1
  const goOn = useWayOut()
  let isWatchBinded = false

  // Anything but the text 'true', a missing value included, counts as no watch.
  onLoad(query => isWatchBinded = readQuery(query).isWatchBinded === 'true')

  async function addOnlyWatch() {
    if (isWatchBinded)
      dialog.value?.showModal({ content: '您已经绑定了手表，请先解绑后再绑定新表', showCancel: false })
    else
      await addWatch()
  }

  const { trigger: addMattress } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    if (!await scanAndBindMattress())
      return unlock()
    // The lock stays on after a success, so no second scan can begin in the 1500 ms before the
    // page is left.
    toast('绑定成功', { icon: 'success', mask: true })
    goOn(leavePage, 1500)
  })

  const add = { wearable: addOnlyWatch, iot: () => openPage('/package-health/pages/bluetooth-scan/index', { type: 'IOT' }), care: addMattress }

  return { dialog, showBed, add }
}
