import type { BedDeviceEntry, DeviceDetailKind, IotDeviceEntry, WatchDeviceEntry } from '@/domain/devices/deviceList'
import { MeterKind } from '@/domain/devices/meters'
import { pageOfGlucoseMonitor } from '@/features/devices/devicePages'
import { openPage } from '@/utils/route'

const DETAIL = '/package-health-self/pages/device-detail/index'

/** A page without a kind is not about one device, and gets no query. */
const METER_PAGES: Partial<Record<MeterKind, [path: string, kind?: DeviceDetailKind]>> = {
  [MeterKind.BloodPressureMeter]: ['/health/pages/bloodMonitorManage/bloodMonitorManage', 'bp'],
  [MeterKind.Glucometer]: ['/health/pages/glucometerManager/glucometerManager', 'bloodSugar'],
  [MeterKind.Scale]: [DETAIL, 'bodyFatScale'],
  [MeterKind.FourInOne]: [DETAIL, 'fourInOne'],
  [MeterKind.TwoInOne]: [DETAIL, 'twoInOne'],
  [MeterKind.Infrared]: ['/setting/pages/infraredDeviceRecord/index'],
  [MeterKind.ElderlyCare]: ['/subpage/pages/smartElderlyCareEquipment/smartElderlyCareEquipment'],
}

/** Where a tap on a meter leads. For a continuous monitor that depends on whether it has brought a report yet. */
export async function pageOfMeter(deviceInfo: IotDeviceEntry): Promise<[path: string, query?: object] | undefined> {
  const code: MeterKind = Number(deviceInfo.deviceType)
  if (code === MeterKind.ContinuousGlucoseMonitor)
    return pageOfGlucoseMonitor()
  const [path, deviceType] = METER_PAGES[code] ?? []
  return path ? [path, deviceType && { deviceInfo, deviceType }] : undefined
}

export function openWatch(deviceInfo: WatchDeviceEntry) {
  openPage(DETAIL, { deviceInfo, deviceType: 'wearable' })
}

export function openMattress({ deviceCode, modelType }: BedDeviceEntry) {
  openPage('/setting/pages/smartMattress/smartMattressPage', { sn: deviceCode, modelType: modelType || undefined })
}
