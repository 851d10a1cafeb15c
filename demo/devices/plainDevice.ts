/*
 * Pairs a device built around one service with the connection profile that names this service and
 * its two characteristics in lower case. The write handler fills the same `written` array that the
 * caller receives, so later writes show up there without another call.
 */
import type { SimulatedDevice } from './central'
import { bytesToHex, hexToBytes } from '@/bluetooth/hex'

/** A device without a protocol, for tests: it notes what it is written and sends it back. */
export function plainDevice(mac = 'AA:BB:CC:DD:EE:01', name = 'T1-0001') {
  const written: { hex: string, at: number }[] = []
  const device: SimulatedDevice = {
    mac,
    advertisement: { name, manufacturerData: hexToBytes(`01 02 ${mac.replace(/:/g, ' ')}`) },
    services: { 'FFF0': { FFF6: ['write'], FFF7: ['notify'] }, '180F': { '2A19': ['read'] } },
    onRead: () => [85],
    onWrite(_, bytes, link) {
      written.push({ hex: bytesToHex(bytes), at: Date.now() })
      link.notify('FFF7', bytes)
    },
  }
  return { ...device, written }
}

export const plainProfile = { serviceId: 'fff0', writeCharacteristicId: 'fff6', notifyCharacteristicId: 'fff7', autoScanServices: true, autoSubscriptionNotify: true, autoReconnect: false, mtu: 248 }
