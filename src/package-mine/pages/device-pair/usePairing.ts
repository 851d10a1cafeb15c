import type { WatchToPair } from './pairWatch'
import { onLoad, onShow } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { BleErrorCode } from '@/bluetooth/ble/errors'
import { hasEmergencyContact } from '@/domain/account/user'
import { useBleScan } from '@/features/devices/useBleScan'
import { usePageTimer } from '@/hooks/usePageTimer'
import { useWayOut } from '@/hooks/useWayOut'
import { useUserStore } from '@/store/modules/user'
import { readQuery, replacePage } from '@/utils/route'
import { pairWatch } from './pairWatch'

export type PairingView = 'searching' | 'notFound' | 'pairing' | 'failed'

const SEARCH_DELAY_MS = 200
const SEARCH_MS = 10_000

export function usePairing() {
  const view = ref<PairingView>('searching')
  const watch = ref<WatchToPair>({ name: '', deviceId: '' })
  const user = useUserStore()
  const { after } = usePageTimer()
  const goOn = useWayOut()
  let isSought = true
  let isBind = true

  function giveUpSearch() {
    if (isSought)
      view.value = 'notFound'
  }

  const scan = useBleScan({
    bleDevice({ name, deviceId }) {
      if (!isSought || !name || name !== watch.value.name)
        return
      isSought = false
      scan.stop()
      watch.value = { name, deviceId }
      pair()
    },
    error: ({ code }) => code === BleErrorCode.SCAN_TIMEOUT && giveUpSearch(),
    // Switching Bluetooth off ends the scan without a time-out.
    bleState: isOn => isOn || giveUpSearch(),
  })

  async function search() {
    if (!isSought)
      return
    view.value = 'searching'
    if (!await scan.start({ scanDuration: SEARCH_MS }))
      giveUpSearch()
  }

  function leave() {
    if (hasEmergencyContact(user.userInfo))
      uni.switchTab({ url: '/pages/health/index' })
    else
      replacePage('/package-health-self/pages/improve-user-info/index', { from: 'BINDED_WATCH' })
  }

  /** One attempt at a time, and none after a success: that leaves the page from the pairing view. */
  async function pair() {
    if (view.value === 'pairing')
      return
    view.value = 'pairing'
    if (await pairWatch(watch.value, isBind))
      goOn(leave, 1500)
    else
      view.value = 'failed'
  }

  const begin = () => isSought ? after(SEARCH_DELAY_MS, search) : pair()

  function retry() {
    if (isSought)
      scan.stop()
    begin()
  }

  onLoad((options) => {
    const query = readQuery(options)
    watch.value = { name: query.deviceName ?? '', deviceId: query.deviceId ?? '' }
    isSought = query.isScanStep !== 'false'
    isBind = query.isBind !== 'false'
  })
  onShow(begin)

  return { view, watch, retry }
}
