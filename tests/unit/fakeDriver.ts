import type { ConnectDeviceParams, Ending, WatchManager } from '@/bluetooth/driver/contract'
import { WatchConnectState } from '@/domain/watch/connectState'

/** Where a link's events come from, when the test sends them by hand. */
export class FakeLink {
  private listeners: [event: string, listener: (payload: any) => void][] = []

  on(event: string, listener: (payload: any) => void) {
    this.listeners.push([event, listener])
  }

  off(event: string, listener: (payload: any) => void) {
    this.listeners = this.listeners.filter(entry => entry[0] !== event || entry[1] !== listener)
  }

  emit(event: string, payload: unknown) {
    this.listeners.filter(entry => entry[0] === event).forEach(([, listener]) => listener(payload))
  }

  linkUp() {
    this.emit('bleConnectState', { state: WatchConnectState.CONNECTED })
  }

  drop() {
    this.emit('bleConnectState', { state: WatchConnectState.WAITING })
  }
}

/** A driver with no watch behind it, for the layers above the drivers. It writes down what it is told. */
export class FakeDriver extends FakeLink implements WatchManager {
  deviceType = ''
  calls: string[] = []

  async connectDevice({ deviceId }: ConnectDeviceParams): Promise<unknown> {
    this.calls.push(`connect ${deviceId}`)
    return { deviceId }
  }

  async beforeDisconnect({ reason }: Ending) {
    this.calls.push(`beforeDisconnect ${reason}`)
  }

  async close() {
    this.calls.push('close')
  }

  async destroy({ reason }: Ending) {
    this.calls.push(`destroy ${reason}`)
  }
}
