// The sensors in the parents' home.
import type { Person } from '../data/people'
import type { ElderlyCarePlace, ElderlySosParams } from '@/domain/care/sensors'
import { MeterKind } from '@/domain/devices/meters'
import { metersOf } from '../devices/meters'
import { refuse } from '../endpoint'
import { table } from '../state'

/**
 * A field that a sensor lacks is left out, and recordOf then leaves it out of the device's record
 * too.
 */
export interface Sensor {
  id: number
  placeId: number
  deviceName: string
  deviceCode: string
  mac?: string
  type?: number
  groupType: number
  isOffline?: boolean
  battery?: number
  signal?: number
  /** Their names are also the events of its log. */
  alarms: { key: string, name: string, value: number }[]
  /**
   * Having this is what makes a sensor's phones and buttons settable.
   */
  sos?: ElderlySosParams
}

/**
 * The one sensor with live values and sleep reports; both routes compare with this id.
 */
export const VITAL_SIGN_MONITOR = 701
export const SOS_BUTTON = 703

/**
 * These ids tie a sensor to its room, and the device list is filtered by them.
 */
const [BEDROOM, KITCHEN] = [1, 2]
export const places: ElderlyCarePlace[] = [{ id: BEDROOM, name: '卧室' }, { id: KITCHEN, name: '厨房' }]

/**
 * Alarms start switched on, with value 1, except the one whose key is given as off. With open and
 * leftOpen and 'open' as off, open starts at 0 and leftOpen at 1. The keys are what a saved
 * setting refers to.
 */
const alarms = (names: Record<string, string>, off?: string) => Object.entries(names).map(([key, name]) => ({ key, name, value: key === off ? 0 : 1 }))

/**
 * The objects are shared by the users who have the care device, so a setting changed by one is
 * seen by the others. Each sensor needs at least one alarm, because its log picks names from them,
 * and ids must be unique for sensorOf.
 */
const sensors = table<Sensor>(() => [
  { id: VITAL_SIGN_MONITOR, placeId: BEDROOM, deviceName: '生命体征监测仪', deviceCode: 'A4:CF:12:6B:30:7E', type: 1, groupType: 1, alarms: alarms({ heartRate: '心率异常报警', respiration: '呼吸异常报警', leaveBed: '离床未归报警', noMovement: '长时间无体动报警' }, 'noMovement') },
  { id: 702, placeId: BEDROOM, deviceName: '跌倒监测仪', deviceCode: 'A4:CF:12:8D:51:C2', type: 2, groupType: 2, alarms: alarms({ fall: '跌倒报警', stay: '长时间滞留报警' }) },
  { id: SOS_BUTTON, placeId: BEDROOM, deviceName: 'SOS紧急按钮', deviceCode: '861937065204418', mac: 'B8:27:4E:19:A6:03', type: 3, groupType: 3, battery: 86, signal: 27, alarms: alarms({ sos: '紧急呼叫报警', lowBattery: '低电量报警' }), sos: { phone1: '13800000003', phone2: '13800000002', phone3: '', button1: '13800000003', button2: '120' } },
  { id: 704, placeId: KITCHEN, deviceName: '可燃气体探测器', deviceCode: '861937065317725', type: 4, groupType: 4, signal: 24, alarms: alarms({ gas: '燃气泄漏报警', fault: '设备故障报警' }) },
  { id: 705, placeId: KITCHEN, deviceName: '独立式烟感', deviceCode: '861937065428036', type: 5, groupType: 4, battery: 72, signal: 22, alarms: alarms({ smoke: '烟雾报警', tamper: '防拆报警', lowBattery: '低电量报警' }) },
  { id: 706, placeId: KITCHEN, deviceName: '水浸传感器', deviceCode: '861937065539147', type: 6, groupType: 4, isOffline: true, battery: 3, signal: 9, alarms: alarms({ water: '漏水报警', lowBattery: '低电量报警' }) },
  { id: 707, placeId: BEDROOM, deviceName: '门磁传感器', deviceCode: '861937065640258', groupType: 4, battery: 91, signal: 29, alarms: alarms({ open: '开门提醒', leftOpen: '长时间未关门报警' }, 'open') },
])

/** They all come with the bound care device. */
export const sensorsOf = (user: Person): Sensor[] => metersOf(user, MeterKind.ElderlyCare).length ? sensors : []

/**
 * Searches only what the user may see, so a user without the care device is refused in the same
 * way as one who asks for an unknown id. The id may come as text.
 */
export const sensorOf = (user: Person, id: unknown) => sensorsOf(user).find(sensor => sensor.id === Number(id)) ?? refuse('设备不存在')
