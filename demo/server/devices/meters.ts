// Every measuring device of the demo's world, and who has bound which.
import type { Person } from '../data/people'
import dayjs from 'dayjs'
import { MeterKind } from '@/domain/devices/meters'
import { FATHER, FATHERS_SCALE, MOTHER, SERIAL_NUMBERS } from '../data/cast'
import { nextId, table } from '../state'

interface Meter {
  kind: MeterKind
  sn: string
  /** Of a scale, which is known by it. */
  mac?: string
  modelType?: string
}

export interface MeterBinding extends Meter {
  id: number
  personId: number
  /** In milliseconds. The binding stays on record when it has ended. */
  boundAt: number
  unboundAt?: number
}

/** The name of each kind, and the icon of its picture. */
export const meterLooks: Record<MeterKind, [name: string, icon: string]> = {
  [MeterKind.BloodPressureMeter]: ['血压计', 'pressure-meter'],
  [MeterKind.Glucometer]: ['血糖仪', 'drop-of-blood'],
  [MeterKind.Scale]: ['体脂秤', 'body-scale'],
  [MeterKind.ContinuousGlucoseMonitor]: ['动态血糖仪', 'chart-increasing'],
  [MeterKind.FourInOne]: ['四合一设备', 'test-tube'],
  [MeterKind.Mattress]: ['智能床垫', 'bed'],
  [MeterKind.TwoInOne]: ['血压血糖测试仪', 'pager'],
  [MeterKind.Infrared]: ['红外检测仪', 'thermometer'],
  [MeterKind.ElderlyCare]: ['智慧养老设备', 'house-with-garden'],
}

export const scaleWith = (mac: string, modelType = 'VE'): Meter => ({ kind: MeterKind.Scale, sn: mac.replaceAll(':', ''), mac, modelType })

/** Someone of another family, who is no user of the demo. */
export const STRANGER = { id: 9001, name: '王桂兰', phone: '139****5208' }

const FREE_METER: Meter = { kind: MeterKind.Glucometer, sn: SERIAL_NUMBERS.free }
const FREE_MATTRESS: Meter = { kind: MeterKind.Mattress, sn: SERIAL_NUMBERS.mattress, modelType: 'SmartMattressSingle' }
export const BUTLERS_METER: Meter = { kind: MeterKind.BloodPressureMeter, sn: SERIAL_NUMBERS.butlers }
const STRANGERS_METER: Meter = { kind: MeterKind.Glucometer, sn: SERIAL_NUMBERS.strangers }
const FATHERS_METER: Meter = { kind: MeterKind.BloodPressureMeter, sn: SERIAL_NUMBERS.fathers }

const SEED: [personId: number, meter: Meter, boundDaysAgo: number, unboundDaysAgo?: number][] = [
  [FATHER, FATHERS_METER, 425],
  [FATHER, scaleWith(FATHERS_SCALE.mac), 425],
  [FATHER, { kind: MeterKind.FourInOne, sn: 'F2504180064' }, 425],
  [FATHER, { kind: MeterKind.TwoInOne, sn: 'D2509030211' }, 210],
  [FATHER, { kind: MeterKind.Infrared, sn: 'R2511260009' }, 180],
  [FATHER, { kind: MeterKind.ElderlyCare, sn: 'E2512070342' }, 150],
  [FATHER, { kind: MeterKind.Mattress, sn: 'M2601190476', modelType: 'SmartMattressSingle' }, 120],
  [FATHER, { kind: MeterKind.Mattress, sn: 'M2602020581', modelType: 'SmartMattressDouble' }, 100],
  [FATHER, { kind: MeterKind.BloodPressureMeter, sn: 'B2311060027' }, 429, 426],
  [MOTHER, { kind: MeterKind.Glucometer, sn: 'G2604110386' }, 70],
  [MOTHER, { kind: MeterKind.ContinuousGlucoseMonitor, sn: 'C2605280117' }, 14],
  [STRANGER.id, STRANGERS_METER, 60],
]

export const daysAgo = (days: number) => dayjs().subtract(days, 'day').hour(9).minute(30).second(0).valueOf()

export const meterBindings = table<MeterBinding>(() => SEED.map(([personId, meter, bound, unbound], index) =>
  ({ ...meter, id: index + 1, personId, boundAt: daysAgo(bound), unboundAt: unbound ? daysAgo(unbound) : undefined })))

export const meterBySn = (sn: string) => [FREE_METER, FREE_MATTRESS, BUTLERS_METER, ...SEED.map(([, meter]) => meter)].find(meter => meter.sn === sn) ?? meterBindings.find(binding => binding.sn === sn)

export const currentBindings = () => meterBindings.filter(binding => !binding.unboundAt)

export const metersOf = (person: Person, kind: MeterKind) => currentBindings().filter(binding => binding.personId === person.id && binding.kind === kind)

/** Newest first: one report a month for whoever has an infrared device. */
export const infraredReportTimes = (person: Person) => metersOf(person, MeterKind.Infrared).length ? [12, 42, 72, 102, 132, 162].map(daysAgo) : []

/** A person has one scale, which others may use too. Any other device has one owner, and is taken from the former. */
export function bindMeter(person: Person, { kind, sn, mac, modelType }: Meter) {
  const replaced = kind === MeterKind.Scale ? metersOf(person, kind) : currentBindings().filter(binding => binding.sn === sn)
  replaced.forEach(binding => binding.unboundAt = Date.now())
  const binding = { kind, sn, mac, modelType, personId: person.id, boundAt: Date.now(), unboundAt: undefined }
  const former = meterBindings.find(known => known.personId === person.id && known.sn === sn)
  if (former)
    Object.assign(former, binding)
  else
    meterBindings.push({ ...binding, id: nextId(meterBindings) })
  if (kind === MeterKind.Scale)
    person.bodyFatMac = mac ?? null
}
