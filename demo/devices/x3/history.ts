import type { Watch } from '../watches'
import type { RecordLayout, X3Type } from './layout'
import { storedIn } from '../sensors'
import { recordLayouts } from './layout'

/** What a notification of 245 bytes has room for. */
const MAX_VALUE_LENGTH = 232

/** For each type, the time of the newest record that the watch has forgotten. A history that is set anew is whole again. */
function forgottenUntil({ memory, holdsSince }: Watch): Partial<Record<X3Type, number>> {
  if (memory.forgotten?.holdsSince !== holdsSince)
    memory.forgotten = { holdsSince, until: {} }
  return memory.forgotten.until
}

/** The records that only the phone or the back end can still have. */
export function givenUpBy<Type extends X3Type>(watch: Watch, type: Type) {
  return storedIn(watch, type).filter(({ time }) => time <= (forgottenUntil(watch)[type] ?? 0))
}

function recordsOf(watch: Watch, { types, encode }: RecordLayout) {
  const columns = types.map(type => storedIn(watch, type, (forgottenUntil(watch)[type] ?? 0) + 1))
  return columns[0].map(({ time }, row) => {
    const values = Object.fromEntries(columns.map(column => [column[row].type, column[row].value]))
    return { time, bytes: encode(time, values as Parameters<typeof encode>[1]) }
  })
}

/** The data frames of all that the watch holds. `forget` drops just those records, not what it has measured since. */
export function handOver(watch: Watch, recordsPerFrame = Infinity) {
  const frames: { id: number, value: number[] }[] = []
  const newest: ReturnType<typeof forgottenUntil> = {}
  for (const layout of recordLayouts) {
    const records = recordsOf(watch, layout)
    const count = Math.min(recordsPerFrame, Math.floor(MAX_VALUE_LENGTH / layout.length))
    for (let first = 0; first < records.length; first += count)
      frames.push({ id: layout.id, value: records.slice(first, first + count).flatMap(({ bytes }) => bytes) })
    for (const type of records.length ? layout.types : [])
      newest[type] = records[records.length - 1].time
  }
  return { frames, forget: () => void Object.assign(forgottenUntil(watch), newest) }
}
