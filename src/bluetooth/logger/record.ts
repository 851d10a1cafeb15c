/*
 * Turns whatever a caller hands to the logger into the parts of a record: id, time, message and
 * context. Caller input is read through `orElse`, so a throwing getter costs detail and not the
 * log call. `fieldsOf` brings any input into the shape of an object, `contextOf` sorts that and
 * copies it, and `echoToConsole` prints the finished record.
 */
import type { BluetoothLogRecord } from '@/domain/watch/bluetoothLog'
import { formatDateByPattern } from '@/utils/DateUtils'
import { isError, safeCopy, tagOf } from './safeCopy'
import { withoutSecrets } from './secrets'

type Fields = Record<string, unknown>

export const newId = (kind: 'log' | 'batch', now: number) => `${kind}-${now.toString(36)}-${Math.random().toString(36).slice(2, 10)}`
export const localTimeText = (now: number) => formatDateByPattern(now, 'YYYY-MM-DD HH:mm:ss.SSSZ')

/** What a caller hands to the log may have getters that throw. */
function orElse<T>(read: () => T, fallback: () => T) {
  try {
    return read()
  }
  catch {
    return fallback()
  }
}

/**
 * Null and undefined give an empty text, 0 gives '0'; what `String` can't convert gives its tag,
 * such as 'Object'.
 */
export const messageText = (message: unknown) => orElse(() => withoutSecrets(String(message ?? '')), () => tagOf(message))

/** The error that is being logged, and all the errors it wraps. */
export function errorChainOf(extra: unknown) {
  return orElse(() => {
    const chain: object[] = []
    let member = isError(extra) ? extra : (extra as Fields | undefined)?.error
    // `includes` ends the walk when errors wrap each other in a circle.
    while (member && typeof member === 'object' && !chain.includes(member)) {
      chain.push(member)
      member = (member as Fields).error || (member as Fields).cause
    }
    return chain
  }, () => [])
}

function fieldsOf(extra: unknown): Fields {
  if (extra === undefined)
    return {}
  if (isError(extra))
    return { error: extra }
  return orElse<Fields>(() => tagOf(extra) === 'Object' ? { ...extra as Fields } : { data: extra }, () => safeCopy(extra) as Fields)
}

export function contextOf(common: Fields, extra: unknown) {
  const { request, response, error, ...rest } = fieldsOf(extra)
  // Copying `common` too keeps later context changes out of this record.
  return safeCopy({ common, request, response, error, data: Object.keys(rest).length ? rest : undefined }) as BluetoothLogRecord['context']
}

export function echoToConsole({ level, time, message, context }: BluetoothLogRecord) {
  if (level === 'info')
    return
  const device = context.common.deviceType ? `[${context.common.deviceType}] ` : ''
  // The first 23 characters end at the milliseconds and leave out the zone.
  console[level](`${device}[${time.slice(0, 23)}] ${level === 'error' ? '❌ ' : ''}${message}`, context)
}
