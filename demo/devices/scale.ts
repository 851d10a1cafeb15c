import type { SimulatedDevice } from './central'
import { hexToBytes } from '@/bluetooth/hex'
import { FATHERS_SCALE } from '../server/data/cast'

const { name, mac } = FATHERS_SCALE

/** It only advertises: seven bytes of its maker's, then its address backwards. */
export const fathersScale: SimulatedDevice = {
  mac,
  advertisement: { name, RSSI: -64, manufacturerData: hexToBytes(`FF FF 01 00 00 00 00 ${mac.split(':').reverse().join(' ')}`) },
  services: {},
}
