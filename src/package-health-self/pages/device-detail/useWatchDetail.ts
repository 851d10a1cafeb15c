/*
 * Holds the state and actions of a page about one watch: unbind it, delete it or show where it is.
 * The record comes from the opener or is loaded, and the actions work on that same record, so a
 * change to its bind status shows at once. Unbinding may take two dialogs, with the choice of a
 * factory reset made in between. On an iPhone, Huawei watches are handed to guide pages instead of
 * being dealt with here.
 */
import type { WatchDeviceEntry } from '@/domain/devices/deviceList'
import type { Modal } from '@/hooks/useModalPromise'
import { ref } from 'vue'
import { ApiModel } from '@/api/model'
import { canBeReset, huaweiModelIn, watchNameOf } from '@/domain/devices/watchEntry'
import { unbindWatch } from '@/features/devices/unbindWatch'
import { DELETE_QUESTION, useDeviceDeletion } from '@/features/devices/useDeviceDeletion'
import { useLoaded } from '@/hooks/useLoaded'
import { usePageTimer } from '@/hooks/usePageTimer'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { watchTopPage } from '@/utils/functions/pages'
import { leavePage } from '@/utils/leavePage'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { isIOS } from '@/utils/tools/system'

const SHORT_QUESTION = '解绑后将无法使用设备的相关服务，是否确认解绑？'
const FIRST_QUESTION = '解绑将断开您的账号与手表之间的连接，确认要解绑吗？'
const RESET_WARNING = '解绑并恢复出厂后，手表本地健康数据、设备配置将被清除，无法找回。 您确定要执行解绑并恢复出厂设置吗？'
const KEEP_NOTICE = '本次仅解除账号和手表的绑定关系，手表内数据与设置将会保留。 您确定要解绑设备吗？'
/** The first dialog has faded by then. */
const BETWEEN_DIALOGS_MS = 300

/** Without an entry from the opener, the page is about the bound watch and asks for it. */
export function useWatchDetail(entry: Partial<WatchDeviceEntry> = {}) {
  const dialog = ref<Modal>()
  const resetDialog = ref<Modal>()
  const wantsReset = ref(false)
  const { after } = usePageTimer()
  const goOn = useWayOut()

  const { data: watch, status, load } = useLoaded<Partial<WatchDeviceEntry>>(() => ApiModel.main.getUserDeviceInfo({ id: storage.get('userId') }))
  if (entry.deviceCode)
    watch.value = { ...entry }
  else
    load()

  async function agreesToUnbind() {
    const confirmText = '确认解绑'
    // A tick left from a cancelled attempt must not reset the watch this time.
    wantsReset.value = false
    // Judged by the opener's entry and not by the loaded record, so a page opened without one asks
    // the short question.
    if (!canBeReset(entry))
      return dialog.value?.showModal({ content: SHORT_QUESTION, confirmText })
    if (!await resetDialog.value?.showModal({ content: FIRST_QUESTION, confirmText, alignStyle: 'left' }))
      return false
    await new Promise<void>(resolve => after(BETWEEN_DIALOGS_MS, resolve))
    // The reset choice is read only now, after the first dialog, where the user could still change
    // it.
    return dialog.value?.showModal({ content: wantsReset.value ? RESET_WARNING : KEEP_NOTICE, confirmText, alignStyle: 'left' })
  }

  async function askAndUnbind(record: Partial<WatchDeviceEntry>) {
    if (!await agreesToUnbind())
      return
    // Also handed to the guide page, which can thereby update the record shown here.
    const markUnbound = () => record.bindStatus = 0
    const deviceName = watchNameOf(record)
    // An iPhone stays paired with a Huawei watch until the user ends that himself: a guide shows him how, and does the rest.
    if (isIOS() && deviceName.includes('HUAWEI'))
      return openPage('/package-mine/pages/device-unbind/index', { deviceMac: record.mac, deviceName }, { updateBindStatus: markUnbound })
    // Undefined means that the watch keeps its data. A reset without a known address passes '' and
    // so stays distinct from that.
    if (await unbindWatch(wantsReset.value ? record.mac ?? '' : undefined)) {
      markUnbound()
      goOn(leavePage)
    }
  }

  const { trigger: unbind } = useSubmitGuard(({ lock, unlock }) => {
    lock()
    // Unlocks after a cancelled dialog or a failure too, so the user can try again.
    return askAndUnbind(watch.value!).finally(unlock)
  })

  const deletion = useDeviceDeletion(() => ApiModel.device.DeleteDevice({ id: watch.value!.id }))

  async function remove() {
    // The lock is checked before asking, so no question comes up while a deletion is running.
    if (deletion.locked.value || !await dialog.value?.showModal(DELETE_QUESTION))
      return
    const record = watch.value!
    const deviceName = watchNameOf(record)
    // The type in the user's profile steps in when the record has none.
    const deviceType = huaweiModelIn(record.deviceType || useUserStore().userInfo?.deviceType, deviceName)
    if (isIOS() && deviceType)
      openPage('/package-mine/pages/device-remove/index', { id: record.id, deviceName, deviceType })
    else
      await deletion.trigger()
  }

  let isLocation = 0
  const { trigger: locate } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    const page = watchTopPage()
    // The lock covers the request alone and is off again while the dialog below waits.
    const { data } = await ApiModel.main.findLocationForWatch({ userId: storage.get('userId') }).finally(unlock)
    // An answer without the field keeps the last known value, which is 0 at first.
    isLocation = data?.isLocation ?? isLocation
    // The user may have left during the request; opening a page then would come out of nowhere.
    if (!page.isStillThere())
      return
    if (Number(isLocation) === 1)
      openPage('/package-health/pages/watch-location/index')
    else if (await dialog.value?.showModal({ content: '是否去开启手表位置授权？' }))
      openPage('/setting/pages/watchLocationAuth/watchLocationAuth', { isLocation })
  })

  return { dialog, resetDialog, watch, status, load, wantsReset, unbind, remove, locate }
}
