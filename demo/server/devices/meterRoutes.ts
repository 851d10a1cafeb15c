import type { Routes } from '../endpoint'
import type { BoundMeter } from '@/domain/devices/meters'
import { MeterKind } from '@/domain/devices/meters'
import { MOTHER } from '../data/cast'
import { personShown } from '../family/family'
import { table } from '../state'

const boundMeters = table(() => [
  { personId: MOTHER, deviceType: MeterKind.Glucometer, sn: 'G2604110386' },
  { personId: MOTHER, deviceType: MeterKind.ContinuousGlucoseMonitor, sn: 'C2605280117' },
])

export const meters: Routes = {
  'POST customer/device/bindList': ({ user, params }): BoundMeter[] => {
    const { id } = personShown(user, params.userId)
    return boundMeters.filter(meter => meter.personId === id && meter.deviceType === Number(params.deviceType)).map(({ personId, ...meter }) => meter)
  },
}
