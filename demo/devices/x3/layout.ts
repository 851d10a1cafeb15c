// The records in an X3's data frames. The app passes them on undecoded, so this layout is the demo's own,
// shared by the simulated watch and the back end: the time in seconds (4 bytes), then the fields, high byte first.
import type { Measurement } from '../../server/data/readings/measurement'
import type { SleepStage } from '../../server/data/readings/sleep'
import { packBits, unpackBits } from '@/bluetooth/x3/protocol/records'

export type X3Type = 'bloodOxygen' | 'bloodPressure' | 'heartRate' | 'temperature' | 'steps' | 'sleep'
type Values = { [Type in X3Type]: Measurement<Type>['value'] }

export interface RecordLayout {
  /** The id of its frames. */
  id: number
  /** What one record holds. */
  types: X3Type[]
  length: number
  encode: (time: number, values: Values) => number[]
  decode: (record: Uint8Array) => Measurement[]
}

const STAGES: SleepStage[] = ['deep', 'light', 'rem', 'awake']

function layout<Field extends string, Type extends X3Type>(
  id: number,
  types: Type[],
  bits: Record<Field, number>,
  toFields: (values: Values) => Record<NoInfer<Field>, number>,
  toValues: (fields: Record<NoInfer<Field>, number>) => Pick<Values, NoInfer<Type>>,
): RecordLayout {
  const widths = { seconds: 32, ...bits } as Record<Field | 'seconds', number>
  return {
    id,
    types,
    length: packBits(widths, {}).length,
    encode: (time, values) => packBits(widths, { seconds: time / 1000, ...toFields(values) } as typeof widths),
    decode(record) {
      const fields = unpackBits(widths, record)
      return types.map(type => ({ type, time: fields.seconds * 1000, value: toValues(fields)[type] }) as Measurement)
    },
  }
}

/** In the order in which the watch sends them. */
export const recordLayouts = [
  layout(44, ['bloodOxygen'], { bloodOxygen: 8 }, values => values, fields => fields),
  layout(19, ['bloodPressure'], { systolic: 8, diastolic: 8 }, values => values.bloodPressure, ({ systolic, diastolic }) => ({ bloodPressure: { systolic, diastolic } })),
  layout(
    41,
    ['heartRate', 'temperature'],
    { heartRate: 8, tenths: 16 },
    ({ heartRate, temperature }) => ({ heartRate, tenths: Math.round(temperature * 10) }),
    ({ heartRate, tenths }) => ({ heartRate, temperature: tenths / 10 }),
  ),
  layout(2, ['steps'], { steps: 16 }, values => values, fields => fields),
  layout(
    3,
    ['sleep'],
    { stage: 8, minutes: 16 },
    ({ sleep }) => ({ stage: STAGES.indexOf(sleep.stage), minutes: sleep.minutes }),
    ({ stage, minutes }) => ({ sleep: { stage: STAGES[stage], minutes } }),
  ),
]
