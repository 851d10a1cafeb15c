import type { ScaleProtocol } from '../protocol/ScaleProtocol'

/** The protocols of the connected scales, by `deviceId`. */
export class ScaleProtocolManager extends Map<string, ScaleProtocol> {
  hasProtocol(deviceId: string) {
    return this.has(deviceId)
  }

  getProtocol(deviceId: string) {
    return this.get(deviceId) ?? null
  }

  /** Replaces the one that its device had. */
  setProtocol(protocol: ScaleProtocol) {
    this.set(protocol.bleDevice.deviceId, protocol)
  }

  removeProtocol(deviceId: string) {
    this.delete(deviceId)
  }
}
