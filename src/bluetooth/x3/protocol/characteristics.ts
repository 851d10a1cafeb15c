/*
 * Pairs each X3 characteristic with its service, ready to spread into a command; the battery level
 * uses the standard Bluetooth battery service.
 */
import { fullUuid } from '@/bluetooth/ble/uuid'

const serviceId = '000001FF-3C17-D293-8E48-14FE2E4DA212'

export const COMMANDS = { serviceId, characteristicId: fullUuid('FF02') }
export const ANSWERS = { serviceId, characteristicId: fullUuid('FF03') }
export const ECG_NOTIFICATIONS = { serviceId, characteristicId: fullUuid('FF0A') }
export const BATTERY_LEVEL = { serviceId: fullUuid('180F'), characteristicId: fullUuid('2A19') }
