/*
 * Holds the Bluetooth addresses of an X3 and the settings with which it is connected; commands and
 * notifications share one service.
 */
import { fullUuid } from '@/bluetooth/ble/uuid'

const serviceId = '000001FF-3C17-D293-8E48-14FE2E4DA212'

export const COMMANDS = { serviceId, characteristicId: fullUuid('FF02') }
export const ECG_NOTIFICATIONS = { serviceId, characteristicId: fullUuid('FF0A') }
/**
 * The battery level belongs to a service of its own, so serviceId doesn't lead to it.
 */
export const BATTERY_LEVEL = { serviceId: fullUuid('180F'), characteristicId: fullUuid('2A19') }

export const x3ConnectProfile = {
  deviceType: 'X3',
  timeout: 10_000,
  serviceId,
  writeCharacteristicId: COMMANDS.characteristicId,
  notifyCharacteristicId: fullUuid('FF03'),
  // The connection manager reconnects.
  autoReconnect: false,
  reconnectInterval: 0,
  reconnectTimes: 0,
  autoScanServices: true,
  autoSubscriptionNotify: true,
  mtu: 248,
}
