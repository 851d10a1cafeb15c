import type { HealthMainInfo } from '@/domain/vitals/healthIndex'
import { defineStore } from 'pinia'
import { WATCH_TYPE } from '@/domain/account/user'
import { describeConnectState, WatchConnectState } from '@/domain/watch/connectState'

export interface WatchStatus {
  /** The address of the watch that is linked, or about to be. */
  curMacId: string
  deviceType: string
  /** The battery's percentage when the link was made. */
  powerLevel: number
  isScanning: boolean
  isEcgCollecting: boolean
  isReporting: boolean
  /** A firmware upgrade is running: it has the watch to itself. */
  isupgrade: boolean
  connectStatus: WatchConnectState
}

export const useWatchStatusStore = defineStore('watch-status', {
  state: (): WatchStatus => ({
    curMacId: '',
    deviceType: '',
    powerLevel: 0,
    isScanning: false,
    isEcgCollecting: false,
    isReporting: false,
    isupgrade: false,
    connectStatus: WatchConnectState.WAITING,
  }),

  getters: {
    isConnected: ({ connectStatus }) => connectStatus === WatchConnectState.CONNECTED,
    getConnectStatusDesc({ connectStatus, isScanning }) {
      const isSearching = connectStatus === WatchConnectState.CONNECTING && isScanning
      return describeConnectState(isSearching ? WatchConnectState.IN_SEARCHING : connectStatus)
    },
  },

  actions: {
    updateStatus(patch: Partial<WatchStatus> = {}) {
      this.$patch(patch)
    },
    /** The back end tells how a 4G watch of the user's own stands: no Bluetooth link does. */
    follow4GWatch({ watchType, power }: Pick<HealthMainInfo, 'watchType' | 'power'>) {
      if (Number(watchType) === WATCH_TYPE.FOUR_G)
        this.powerLevel = Number(power ?? 0)
    },
    resetStatus() {
      this.$reset()
    },
  },
})
