import dayjs from 'dayjs'

export enum MattressMode {
  Smart = 0,
  Therapy = 1,
  Standard = 2,
}

/** The set temperature of the single or left zone, and of the right one. */
export type MattressZone = 'lct' | 'rct'
/** Photon, variable wave and negative potential. */
export type MattressLevel = 'gz' | 'ulw' | 'np'

export interface MattressReport extends Record<MattressZone | MattressLevel, number> {
  /** The actual temperatures, left and right. */
  lrt: number
  rrt: number
  mode: MattressMode
  /** Whole hours until the timed switch-off. */
  re_time: number
}

export interface MattressPayload {
  /** Empty or missing while the mattress reports nothing. */
  realValue?: Partial<MattressReport> | null
  setValue?: { re_time_start?: boolean | number | null } | null
}

export type MattressSettingKey = MattressZone | MattressLevel | 'mode' | 'close' | 'reTime'
/** With exactly one of the keys. */
export type MattressSetting = { sn: string } & Partial<Record<MattressSettingKey, number>>

export const MATTRESS_TEMPERATURES = { lowest: 10, highest: 55 }
export const LONGEST_TIMER_HOURS = 12
const FAILED_SENSOR = [200, 255]

export const hasTwoZones = (modelType?: string) => !!modelType && modelType !== 'SmartMattressSingle'

export const actualTemperatureText = (degrees?: number) => FAILED_SENSOR.includes(Number(degrees)) ? '错误' : `${degrees ?? '-'}°C`

/** The time on the clock in so many hours. */
export function closeTimeIn(hours: number) {
  if (!(hours >= 1 && hours <= LONGEST_TIMER_HOURS))
    throw new Error('hours 必须在 1-12 之间')
  return dayjs().add(hours, 'hour').format('HH:mm')
}
