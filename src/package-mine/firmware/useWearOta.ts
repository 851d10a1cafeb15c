/*
 * Takes a watch from the tap on its upgrade row to the closing dialog. A tap first looks for an
 * objection, then asks the user, then frees the watch from its normal connection and hands it to
 * the upgrade engine. Progress reports fill one shared overlay, and the run ends in either finish
 * or giveUp. Both reserve Bluetooth before they reset the shared state, and return it only after
 * the user has been told. Leaving the page merely asks the engine to stop; the reset still waits
 * for the run's own end.
 */
import type { MaybeRefOrGetter, Ref } from 'vue'
import type { OtaFailure, OtaStartOptions } from '@/bluetooth/driver/ota'
import type { RevocableModal } from '@/hooks/useModalPromise'
import type { StrandedWatch } from '@/utils/storage'
import { onBackPress } from '@dcloudio/uni-app'
import { computed, reactive, ref, toRef, toValue } from 'vue'
import { disconnectWatch, invokeWatchManager } from '@/bluetooth/runtime'
import { STRANDED_ADVICE } from '@/bluetooth/strandedWatches'
import { WatchConnectState } from '@/domain/watch/connectState'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageTimer } from '@/hooks/usePageTimer'
import { whileCovered } from '@/package-mine/pages/wear-mgmt/feedback'
import { reserveBluetooth } from '@/services/watchConnection'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { leavePage } from '@/utils/leavePage'
import { toast } from '@/utils/toast'
import { guardPage, keepScreenOn } from '#phone/screen'
import { provideOtaEngines } from './engines'
import { isTransferStage, mayUpgradeHere, progressView } from './rules'
import { useNewFirmware } from './useNewFirmware'

export interface WearOtaOptions {
  /** The model code. */
  deviceType: MaybeRefOrGetter<string>
  /** 手表 or 戒指. */
  deviceLabel?: string
  /** The watch can take commands. */
  isConnected: MaybeRefOrGetter<boolean>
  /**
   * Empty until the page has set its dialog. A question that can't be shown counts as not
   * confirmed.
   */
  popupRef: Ref<RevocableModal | undefined>
}

/**
 * In percent and inclusive: 30 may upgrade, 29 may not.
 */
const MINIMUM_BATTERY = 30
/** After an upgrade their user has to reset them. */
const MODELS_TO_RESET = ['X5', 'ET620']
const MAX_TRIES = 3
const HEALTH_TAB = '/pages/health/index'

/**
 * All fields are optional, because plain errors thrown before the engine starts arrive the same
 * way as its own failures.
 */
type Failure = Partial<OtaFailure> & { isUserNotified?: boolean }

/** The overlay while no upgrade runs. */
const hidden = { visible: false, showsBar: false, percent: 0, text: '' }

/** "在线升级" of a list of watch settings. The list shows `OtaUpgradeProgress` with the outputs that begin with `ota` or `show`. */
export function useWearOta({ deviceType, deviceLabel = '设备', isConnected, popupRef }: WearOtaOptions) {
  const status = useWatchStatusStore()
  const model = () => toValue(deviceType)
  const name = () => model() || deviceLabel
  const isOtaRunning = ref(false)
  const overlay = reactive({ ...hidden })
  // Knowing that an upgrade runs, the check keeps its offer when the link goes down on purpose.
  const firmware = useNewFirmware({ model, name, isConnected: () => toValue(isConnected), isUpgrading: () => isOtaRunning.value })
  // Decides whether a failure may have left the watch half installed. It belongs to one run and is
  // cleared at each start.
  let hasTransferred = false
  // Never goes back to false, since the page does not return after its end.
  let hasLeft = false
  const leaveQuestion = `现在离开会中断升级，${deviceLabel}可能无法使用。确定要离开吗？`
  // True from the press of the back key until the question has closed, which includes the moment
  // before it opens.
  let isAskedToStay = false
  let endGuard = () => {}
  const { after } = usePageTimer()

  provideOtaEngines()

  // The code makes giveUp keep silent, as the user has chosen to leave.
  function assertNotLeft() {
    if (hasLeft)
      throw Object.assign(new Error('已离开升级页面'), { code: 'OTA_CANCELLED' })
  }

  function onProgress(report: Parameters<typeof progressView>[0]) {
    // Once true it stays true for the run, even when later reports name other stages.
    hasTransferred ||= isTransferStage(report.stage)
    Object.assign(overlay, progressView(report))
  }

  /** A page may have asked for the watch meanwhile: it must be free when the upgrade takes it. */
  async function takeWatch() {
    // Another request can connect the watch again between two steps, so the state is read after
    // each disconnect.
    for (let tries = 0; tries < MAX_TRIES; tries++) {
      await disconnectWatch()
      if (status.connectStatus === WatchConnectState.WAITING)
        break
    }
    // Leaving during the disconnect finds no engine to stop, so the run has to end itself here,
    // before startOta.
    assertNotLeft()
    status.updateStatus({ isupgrade: true })
  }

  async function runUpgrade(stranded: StrandedWatch | undefined, firmwareUrl: string) {
    // The device has to be asked while it is still connected, so this comes before takeWatch. A
    // half upgraded watch can't answer, and its stored record supplies the id.
    const { deviceId } = stranded ?? await invokeWatchManager({ method: 'getOtaDeviceInfo' })
    if (!deviceId)
      throw new Error('未获取到设备信息，请重试')
    if (!firmwareUrl)
      throw new Error('未获取到升级文件，请稍后重试')
    await takeWatch()
    // Settles only when the engine reports an end or the call itself fails; there is no time limit
    // here.
    await new Promise((onSuccess, onFail) => {
      const params: OtaStartOptions = { deviceId, firmwareUrl, onProgress, onSuccess, onFail }
      invokeWatchManager({ method: 'startOta', params }).catch(onFail)
    })
  }

  /** Only the run's own end comes here: until then, the watch belongs to the engine. */
  function reset() {
    isOtaRunning.value = false
    Object.assign(overlay, hidden)
    status.updateStatus({ isupgrade: false })
    keepScreenOn(false)
    endGuard()
    // The open question warns of breaking off an upgrade that has just ended.
    if (isAskedToStay)
      popupRef.value?.dismiss()
    // The run may have changed whether the watch is half upgraded, and explainInterruption reads
    // this afterwards.
    firmware.refreshStranded()
  }

  async function finish() {
    // Reserved before reset lowers the upgrade flag, so that nothing connects while the dialog is
    // open.
    const returnBluetooth = reserveBluetooth(`${model()}.OTA.success`)
    reset()
    // The offer named the firmware that is now installed, and the badge would otherwise show
    // again.
    firmware.forget()
    const content = MODELS_TO_RESET.includes(model())
      ? '您好，在线升级已经完成，请前往手表设置完成恢复出厂设置操作。感谢您的配合～'
      : `您好，在线升级已经完成，等待${deviceLabel}重启成功后即可正常使用，感谢您的配合！`
    // After leaving there is no dialog and so no change of tab, but Bluetooth is still returned
    // below.
    const isRead = !hasLeft && await popupRef.value?.showModal({ content, showCancel: false, confirmText: '我知道了' })
    returnBluetooth()
    if (isRead)
      uni.switchTab({ url: HEALTH_TAB })
  }

  async function explainInterruption() {
    const content = `${deviceLabel}可能正在重启或安装固件，请勿重复升级。\n\n请连接充电器充电 30 分钟以上，等待 5～10 分钟后重试；若仍无法开机，请联系售后处理。`
    const isRead = await popupRef.value?.showModal({ title: '升级未完成', content, showCancel: false, confirmText: '我知道了' })
    if (isRead && firmware.stranded.value)
      toast(STRANDED_ADVICE, { duration: 4000 })
  }

  async function giveUp(failure: Failure) {
    console.error(`${name()} OTA 升级失败`, failure)
    // The failure's own stage counts too, in case no progress report of that stage came before it.
    const mayBeInstalling = hasTransferred || isTransferStage(failure?.stage)
    // A watch that waits for the rest of its firmware can't be connected, and what says so would lie over the dialog.
    const returnBluetooth = reserveBluetooth(`${model()}.OTA.failure`)
    reset()
    const isSilent = hasLeft || failure?.code === 'OTA_CANCELLED' || failure?.isUserNotified
    if (!isSilent && mayBeInstalling)
      await explainInterruption()
    else if (!isSilent)
      toast(failure?.message || '升级失败，请重试')
    returnBluetooth()
  }

  async function start() {
    // Asked again, because another upgrade may have begun while the confirmation was open.
    if (isOtaRunning.value || status.isupgrade)
      return
    // Read now: the end of the link changes both.
    const [stranded, url] = [firmware.stranded.value, firmware.url.value]
    isOtaRunning.value = true
    hasTransferred = false
    keepScreenOn(true)
    endGuard = guardPage(leaveQuestion)
    Object.assign(overlay, { ...hidden, visible: true, text: '正在准备进行固件升级...' })
    // Given as a pair, so that an error inside finish is not taken for a failed upgrade.
    await runUpgrade(stranded, url).then(finish, giveUp)
  }

  // Gives the first reason against an upgrade, or undefined. A running upgrade is checked first,
  // since it also takes the link down and would otherwise be reported as not connected. A half
  // upgraded watch skips the checks of link, version and battery.
  async function findObjection() {
    const isStranded = !!firmware.stranded.value
    if (isOtaRunning.value || status.isupgrade)
      return '升级中'
    if (!mayUpgradeHere(model()))
      return '当前平台暂不支持设备固件升级'
    if (!isStranded && !toValue(isConnected))
      return '设备未连接，请重试'
    if (!isStranded && !firmware.isKnown.value)
      await whileCovered('正在检查新版本', firmware.load)
    // The check never rejects, so its failure shows only in the version still being unknown.
    if (!isStranded && !firmware.isKnown.value)
      return '获取最新版本失败，请稍后重试'
    if (!firmware.url.value)
      return '当前已是最新版本'
    // Written as a negation so that an unknown level, which becomes NaN, is refused as well.
    if (!isStranded && !(Number(status.powerLevel) >= MINIMUM_BATTERY))
      return `${deviceLabel}电量低于${MINIMUM_BATTERY}%，请充电后再进行升级。`
  }

  async function handleOtaUpgrade() {
    const reason = await findObjection()
    if (reason)
      return toast(reason)
    if (await popupRef.value?.showModal({ title: '在线升级', content: '全程需要20～30分钟\n是否确认升级' }))
      await start()
  }

  /** Only a tap on "仍要离开" leaves, so that an upgrade which hangs is no dead end. */
  async function askToStay() {
    // The upgrade may have ended between the key press and this delayed call.
    if (isOtaRunning.value)
      await popupRef.value?.showModal({ title: '正在升级', content: leaveQuestion, confirmText: '继续升级', cancelText: '仍要离开', fail: leavePage })
    isAskedToStay = false
  }

  onBackPress(({ from }) => {
    // Navigation by code is let through; otherwise leavePage would be held back by this same
    // handler.
    if (from !== 'backbutton' || !isOtaRunning.value)
      return false
    // A dialog that is open closes with this key, and would do so at once if it opened now.
    if (!isAskedToStay)
      after(0, askToStay)
    // Set at once and not when the question opens, so that a quick second press can't schedule
    // another.
    isAskedToStay = true
    return true
  })

  onOwnerEnd(() => {
    if (!isOtaRunning.value)
      return
    // Makes the coming end of the run silent. If the engine has not started yet, its answer
    // OTA_NOT_RUNNING is expected, and assertNotLeft ends the run instead.
    hasLeft = true
    invokeWatchManager({ method: 'stopOta', params: {
      onFail: failure => failure.code === 'OTA_NOT_RUNNING' || console.error(`停止 ${deviceLabel} OTA 升级失败`, failure),
    } }).catch(error => console.error(`调用 ${deviceLabel} OTA 停止接口失败`, error))
  })

  return {
    isLoadingFirmwareVersion: firmware.isLoading,
    isNewFirmwareVersion: computed(() => !isOtaRunning.value && !!firmware.url.value && mayUpgradeHere(model())),
    latestFirmwareVersion: firmware.version,
    otaFirmwareUrl: firmware.url,
    isOtaRunning,
    otaProgressVisible: toRef(overlay, 'visible'),
    showTransferProgress: toRef(overlay, 'showsBar'),
    otaProgressPercent: toRef(overlay, 'percent'),
    otaProgressText: toRef(overlay, 'text'),
    loadFirmwareVersion: firmware.load,
    handleOtaUpgrade,
  }
}
