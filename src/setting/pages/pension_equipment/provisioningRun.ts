import { withTimeout } from '@/utils/tools/timing'
import * as ble from '#phone/ble'
import { drawProvisioningKey, ProvisioningStatus } from './protocol'
import { WifiProvisioningBle } from './WifiProvisioningBle'

const RUN_TIMEOUT_MS = 60_000
const CLOSE_TIMEOUT_MS = 3000

/** The device's final status, whichever value that is, or that the run broke off before one came. */
export type RunOutcome = number | 'broken'

interface RunOptions {
  deviceId: string
  name: string
  password: string
  onSent: () => void
  onJoining: () => void
  /** Called once, and nothing is called or written after it. */
  onEnd: (outcome: RunOutcome) => void
}

/** Hands one network to one device. `closed` resolves when the run has ended and its link is closed. */
export function startProvisioning({ deviceId, name, password, onSent, onJoining, onEnd }: RunOptions) {
  let isRunning = true
  let markClosed!: () => void
  const closed = new Promise<void>(resolve => markClosed = resolve)
  const timer = setTimeout(abort, RUN_TIMEOUT_MS)
  const cleanUps = [() => clearTimeout(timer)]

  function end(outcome: RunOutcome) {
    if (!isRunning)
      return
    isRunning = false
    cleanUps.forEach(cleanUp => cleanUp())
    onEnd(outcome)
    // It fails when the link is gone already.
    withTimeout(ble.disconnect(deviceId), CLOSE_TIMEOUT_MS, () => new Error('断开连接超时')).then(markClosed, markClosed)
  }

  function abort() {
    end('broken')
  }

  function hearStatus(value: ArrayBuffer) {
    const [status] = new Uint8Array(value)
    if (status === ProvisioningStatus.Joining)
      onJoining()
    else
      end(status)
  }

  async function send() {
    const { key, data, status } = await WifiProvisioningBle.connectToDevice(deviceId)
    if (!isRunning)
      return
    // Only now: the phone may still have been about to tell of the former run's link.
    cleanUps.push(ble.onLinkChange(link => link.deviceId === deviceId && !link.connected && abort()))
    await WifiProvisioningBle.writeKey(key, drawProvisioningKey())
    if (isRunning)
      await ble.setNotify(status, true)
    if (!isRunning)
      return
    cleanUps.push(ble.onValueChange(change => change.deviceId === deviceId && change.characteristicId === status.characteristicId && hearStatus(change.value)))
    await WifiProvisioningBle.configureWifi(data, name, password, () => isRunning)
    if (isRunning)
      onSent()
  }

  send().catch((failure) => {
    if (isRunning)
      console.error('WIFI配网中断:', failure)
    abort()
  })

  return { closed, abort }
}
