/*
 * Runs the panel of a single meter: its facts and picture, the way to its history, and its
 * removal. `remove` is the one entry for removal and chooses between three paths: the
 * four-in-one's own page, the deletion of a former meter, and the unbinding of a bound one. They
 * share `dialog` for the question and `meter`, a local copy of the entry, for the state. Submit
 * guards keep a request from being sent twice.
 */
import type { DeviceDetailKind, DeviceFact, IotDeviceEntry } from '@/domain/devices/deviceList'
import type { Modal } from '@/hooks/useModalPromise'
import { computed, ref, watch } from 'vue'
import { ApiModel } from '@/api/model'
import { isBound, pictureOf } from '@/domain/devices/deviceList'
import { MeterKind } from '@/domain/devices/meters'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { imgUrl } from '@/utils/envConfig'
import { leavePage } from '@/utils/leavePage'
import { openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'
import { backAfterBind } from '../backAfterBind'
import { DELETE_QUESTION, useDeviceDeletion } from '../useDeviceDeletion'

/** "fourInOneMain" is the four-in-one meter on its own page, which has its own words and its own way back. */
export type MeterPanelKind = Exclude<DeviceDetailKind, 'wearable'> | 'fourInOneMain'

interface MeterPanelProps {
  deviceInfo?: Partial<IotDeviceEntry>
  deviceType: MeterPanelKind
  /** Handed on to a scale's history. */
  bodyFatScale?: number
}

const UNBIND_QUESTION = '解绑后，设备将不会保留在设备列表中，是否确认解绑'
const SCALE_PICTURE = `${imgUrl}/WeChat/newImage/icon_body_fat.png`
const MIXED_HISTORY = '/health/pages/fourInOneHistoryData/fourInOneHistoryData'

/**
 * The whole table is built at each call, but only the entry of the panel's kind is opened.
 */
function openHistory({ deviceType, deviceInfo, bodyFatScale = -1 }: MeterPanelProps) {
  const userId = storage.get('userId')
  // Typed by `MeterPanelKind`, so a new kind does not compile until it has a history here.
  const histories: Record<MeterPanelKind, [path: string, query: object]> = {
    bodyFatScale: ['/health/pages/weightDataTendency/weightDataTendencyPage', { userId, bodyFatScale }],
    bp: ['/health/pages/bloodMonitorHistory/bloodMonitorHistory', { userId }],
    bloodSugar: ['/health/pages/glucometerHistory/glucometerHistory', { type: MeterKind.Glucometer, userId }],
    fourInOne: [MIXED_HISTORY, { type: deviceInfo?.deviceType }],
    twoInOne: [MIXED_HISTORY, { type: deviceInfo?.deviceType }],
    fourInOneMain: [MIXED_HISTORY, { type: MeterKind.FourInOne }],
  }
  openPage(...histories[deviceType])
}

export function useMeterPanel(props: MeterPanelProps) {
  const dialog = ref<Modal>()
  const goOn = useWayOut()

  const meter = ref<Partial<IotDeviceEntry>>({})
  // A shallow copy, because unbinding writes `bindStatus` and must not change the parent's entry.
  // A new `deviceInfo` replaces the copy, and a missing one gives an empty meter.
  watch(() => props.deviceInfo, entry => meter.value = { ...entry }, { immediate: true })
  const bound = computed(() => isBound(meter.value))
  const picture = computed(() => props.deviceType === 'bodyFatScale' ? SCALE_PICTURE : pictureOf(meter.value))

  // A bound meter shows when it was bound. A former one shows when it was unbound, but only if
  // that date is known; the four-in-one's own page keeps the row even without a date.
  const facts = computed(() => {
    const { deviceName, deviceCode, bindTime, untieDate } = meter.value
    const rows: DeviceFact[] = [{ label: '设备名称', value: deviceName }, { label: 'SN号', value: deviceCode }]
    if (bound.value)
      rows.push({ label: '绑定时间', value: bindTime })
    else if (untieDate || props.deviceType === 'fourInOneMain')
      rows.push({ label: '解绑时间', value: untieDate })
    return rows
  })

  const unbinding = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    const userId = storage.get('user-id')
    // A failure releases the lock and ends the run here, so the meter stays bound and no success
    // is announced.
    await ApiModel.device.UnbindDeviceBySn({ sn: meter.value.deviceCode, userId, mac: meter.value.mac }).finally(unlock)
    // Otherwise a measurement would wait for the scale that is gone.
    if (props.deviceType === 'bodyFatScale')
      useUserStore().refreshProfile({ id: userId, bodyFatMac: null })
    toast('解绑成功', { icon: 'success' })
    // `bound` and `facts` follow from this at once, before the page is left.
    meter.value.bindStatus = 0
    goOn(leavePage)
  })

  // The id is read when the deletion runs, so it is that of the meter shown then.
  const deletion = useDeviceDeletion(() => ApiModel.user.DeleteUserHistoryDevice({ id: meter.value.id }))

  const { trigger: removeOnOwnPage } = useSubmitGuard(async ({ lock, unlock }) => {
    const content = bound.value ? '是否解除绑定该设备' : '确认是否彻底删除设备\n删除后，将不再出现在列表中'
    const { id, deviceCode: sn } = meter.value
    // The lock comes only after a yes, so a refusal has nothing to release. Without a serial
    // number nothing is sent, even for a deletion, which itself goes by `id`.
    if (!await dialog.value?.showModal({ content, confirmText: '确认' }) || !sn)
      return
    lock()
    await (bound.value ? ApiModel.main.unBindDevSN({ sn }) : ApiModel.main.deleteHistoryDevice({ id })).finally(unlock)
    // This path does not write `bindStatus`, so `bound` still tells which of the two requests was
    // made.
    const outcome = bound.value ? '解绑成功' : '删除成功'
    goOn(() => backAfterBind(outcome), 0, outcome)
  })

  /** Unbinds a bound meter and deletes any other, after a question. */
  async function remove() {
    // While an unbinding or a deletion holds its lock, a further tap does not even bring up the
    // question.
    if (unbinding.locked.value || deletion.locked.value)
      return
    // Comes before the test of `bound`, since `removeOnOwnPage` handles both cases with its own
    // words.
    if (props.deviceType === 'fourInOneMain')
      return removeOnOwnPage()
    if (!bound.value)
      return await dialog.value?.showModal(DELETE_QUESTION) && deletion.trigger()

    // A meter's "确定" is the cancelling button. The promise won't do for that: it is false also after the back key.
    let isAgreed = false
    const agree = () => isAgreed = true
    // For a blood pressure meter a tap on "确定" calls `fail` and so agrees, while "取消" confirms the
    // dialog and sets nothing. A scale has the usual order and agrees through `success`.
    const buttons = props.deviceType === 'bodyFatScale' ? { success: agree } : { cancelText: '确定', confirmText: '取消', fail: agree }
    await dialog.value?.showModal({ content: UNBIND_QUESTION, ...buttons })
    // `isAgreed` is read only after the dialog has closed; if neither callback has set it, the
    // meter stays bound.
    return isAgreed && unbinding.trigger()
  }

  return { dialog, meter, bound, picture, facts, remove, openHistory: () => openHistory(props) }
}
