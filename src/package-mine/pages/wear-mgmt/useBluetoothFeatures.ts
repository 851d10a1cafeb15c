import type { Ref } from 'vue'
import type { FeatureRow } from './featureRow'
import type { Subject } from './subjects'
import type { RevocableModal } from '@/hooks/useModalPromise'
import { onHide } from '@dcloudio/uni-app'
import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { isReportError, ReportErrorCode } from '@/bluetooth/report/ReportError'
import { reportWatchData } from '@/bluetooth/runtime'
import { hasWatch } from '@/domain/account/user'
import { loadOnShow } from '@/hooks/loadOnShow'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { usePageShown } from '@/hooks/usePageShown'
import { useSubmitGuard } from '@/hooks/useSubmitGuard'
import { useWearOta } from '@/package-mine/firmware/useWearOta'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { stateText } from './featureRow'
import { tellFailure, uncover } from './feedback'
import { subjects } from './subjects'

/** What the watch holds for one row. */
export interface FeatureState {
  isOn: boolean
  /** What its page is opened with, when that does not read the watch itself. */
  query?: object
}

interface BluetoothFeature extends Subject {
  /** Under `wear-mgmt/`. */
  page?: string
  /** Giving nothing counts as a failure. Without it the row shows no state. */
  read?: () => Promise<FeatureState | null | undefined>
  /** The page needs the `query` of a read. */
  handsOver?: boolean
  /** Makes the row a switch. */
  write?: (isOn: boolean) => Promise<unknown>
  runs?: 'sync' | 'upgrade'
  /** The row can be tapped while the watch is away. */
  worksAlone?: boolean
}

/** The table of one model's list. */
export interface BluetoothFeatures {
  device: '手表' | '戒指'
  cards: BluetoothFeature[][]
  /** No taps until the states have been read for the first time. */
  coversFirstRead?: boolean
  /** Only the link counts, and the states change only when the page shows. */
  readsOnlyOnShow?: boolean
}

export const SYNC: BluetoothFeature = { ...subjects.sync, runs: 'sync' }
/** A list whose upgrade needs the link leaves `worksAlone` out. */
export const UPGRADE: BluetoothFeature = { ...subjects.upgrade, runs: 'upgrade', worksAlone: true }

/** Only the last of these is the link's fault. */
function whyNotSynced(failure: unknown) {
  if (isReportError(failure, ReportErrorCode.REPORT_NO_NEW_DATA))
    return '暂无新数据可同步'
  if (isReportError(failure, ReportErrorCode.REPORT_IN_PROGRESS))
    return failure.message
  return isReportError(failure, ReportErrorCode.REPORT_UPLOAD_ALL_FAILED) ? '同步失败，请稍后重试' : '同步失败，请检查蓝牙连接'
}

/** The rows of a Bluetooth watch's list: their states as the watch tells them, and what a tap does. */
export function useBluetoothFeatures({ device, cards: table, coversFirstRead, readsOnlyOnShow }: BluetoothFeatures, dialog: Ref<RevocableModal | undefined>) {
  const user = useUserStore()
  const watchStatus = useWatchStatusStore()
  const isEnabled = computed(() => watchStatus.isConnected && (readsOnlyOnShow || hasWatch(user.userInfo)))
  const ota = useWearOta({
    deviceType: () => user.userInfo.deviceType ?? '',
    deviceLabel: device,
    // A list without the row asks for no version.
    isConnected: () => isEnabled.value && table.flat().some(({ runs }) => runs === 'upgrade'),
    popupRef: dialog,
  })

  const states = reactive<Record<string, FeatureState | undefined>>({})
  /** The latest round of reads. What an earlier one still brings counts only for a row that has no state. */
  const round = shallowRef<symbol>()

  const forgetStates = () => Object.keys(states).forEach(label => delete states[label])

  /** The rows take no taps, but the way back stays open: a silent watch is waited for for up to a minute. */
  const isBusy = ref(false)

  function setBusy(title = '') {
    isBusy.value = !!title
    if (title)
      uni.showLoading({ title })
    else
      uncover()
  }
  const setIdle = () => isBusy.value && setBusy()
  onOwnerEnd(setIdle)

  async function whileBusy<Result>(title: string, work: () => Promise<Result>) {
    setBusy(title)
    return work().finally(setIdle)
  }

  const readState = async ({ read }: BluetoothFeature): Promise<FeatureState> => await read?.() ?? await Promise.reject(new Error('没有读到状态'))

  async function readStates() {
    if (!isEnabled.value || round.value)
      return
    const own = round.value = Symbol('round')
    await Promise.all(table.flat().filter(({ read }) => read).map(async (feature) => {
      const { label, write } = feature
      try {
        const state = await readState(feature)
        if (own === round.value || !states[label])
          states[label] = state
      }
      catch (failure) {
        // A switch can't show that its state is not known.
        tellFailure(`读取${label}状态失败`, failure, write && own === round.value ? '获取失败，请检查蓝牙连接' : '')
      }
    }))
    if (own === round.value)
      round.value = undefined
  }

  const endRound = () => round.value = undefined
  onHide(() => {
    // What a page changes meanwhile, a round that began before it may miss, and the values for a page no longer hold.
    endRound()
    Object.values(states).forEach(state => delete state?.query)
  })
  if (coversFirstRead) {
    onOwnerEnd(endRound)
    const stop = watch(round, (isReading) => {
      setBusy(isReading ? '正在加载' : '')
      if (!isReading)
        stop()
    }, { flush: 'sync' })
  }

  if (!readsOnlyOnShow) {
    onOwnerEnd(watch(isEnabled, (isOn) => {
      endRound()
      forgetStates()
      if (isOn)
        readStates()
    }, { immediate: true }))
  }

  // After the link's watcher, which would end this round: on the web, a component's `onShow` runs at once.
  loadOnShow(() => {
    if (readsOnlyOnShow)
      forgetStates()
    readStates()
  })

  /** For a row that can do nothing without its state. */
  async function readOrTell(feature: BluetoothFeature) {
    const { label } = feature
    try {
      states[label] = await whileBusy('正在加载', () => readState(feature))
    }
    catch (failure) {
      tellFailure(`读取${label}失败`, failure, '获取失败，请检查蓝牙连接')
    }
    return states[label]
  }

  const isShown = usePageShown()
  async function open(feature: BluetoothFeature) {
    const { label, page, handsOver } = feature
    const query = states[label]?.query ?? (handsOver ? (await readOrTell(feature))?.query : undefined)
    if ((query || !handsOver) && isShown.value)
      openPage(`/package-mine/pages/wear-mgmt/${page}`, query)
  }

  const { trigger: toggle, locked: isWriting } = useSubmitGuard(async ({ lock, unlock }, feature: BluetoothFeature) => {
    const { label, write } = feature
    const former = states[label]
    if (!former)
      return readOrTell(feature)
    lock()
    const isOn = !former.isOn
    states[label] = { isOn }
    try {
      await write?.(isOn)
      toast('设置成功', { icon: 'success' })
    }
    catch (failure) {
      states[label] = former
      tellFailure(`设置${label}失败`, failure, '设置失败，请检查蓝牙连接')
    }
    unlock()
  })

  async function syncAll() {
    // The watch is to report also within five minutes of its last report.
    appCache.remove('REPORT_TIME')
    try {
      await whileBusy('正在同步', () => reportWatchData({ isPullAll: true }))
      toast('同步成功', { duration: 2000 })
    }
    catch (failure) {
      console.error('同步健康数据失败', failure)
      toast(whyNotSynced(failure), { duration: 2000 })
    }
  }

  const { trigger: sync } = useSubmitGuard(async ({ lock, unlock }) => {
    lock()
    if (await dialog.value?.showModal({ title: '同步数据', content: `同步${device}上的所有数据？` }))
      await syncAll()
    unlock()
  })

  const runs = { sync, upgrade: ota.handleOtaUpgrade }

  function rowOf(feature: BluetoothFeature): FeatureRow {
    const { label, icon, tint, read, write, worksAlone } = feature
    const isOn = states[label]?.isOn
    return {
      label,
      icon,
      tint,
      isOn,
      status: read && !write ? stateText(isOn) : undefined,
      isNew: feature.runs === 'upgrade' && ota.isNewFirmwareVersion.value,
      hasSwitch: !!write,
      isDisabled: isBusy.value || (write ? !isEnabled.value || !!round.value || isWriting.value : !isEnabled.value && !worksAlone),
      tap: () => feature.runs ? runs[feature.runs]() : write ? toggle(feature) : open(feature),
    }
  }

  return { cards: computed(() => table.map(card => card.map(rowOf))), ota }
}
