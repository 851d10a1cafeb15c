import { isIOS } from '@/utils/tools/system'

type Fields = Record<string, any>

/** A tapped notification, the same on every system. */
export interface PushMessage {
  type: number
  time: string
  title: string
  body: string
  /** The message's own fields: iOS lays them into the event itself, Android into its extras. */
  raw: Fields
  /** The extras. */
  data: Fields
}

const DEEPEST_NESTING = 3

/** On its way a record may have become JSON text, even JSON text of JSON text. Nothing when no record comes out. */
export function parseNestedJson(value: unknown): Fields | undefined {
  try {
    for (let depth = 0; depth < DEEPEST_NESTING && typeof value === 'string'; depth++)
      value = JSON.parse(value)
    return value && typeof value === 'object' ? value : undefined
  }
  catch {
    return undefined
  }
}

export function readPushMessage(eventData: unknown): PushMessage | undefined {
  const event = parseNestedJson(eventData)
  if (!event)
    return undefined
  const extras = parseNestedJson(event._j_data_ || event.notificationExtras || event.extras) ?? {}
  // iOS gives an alert without a title as plain text.
  const alert = typeof event.aps?.alert === 'string' ? { body: event.aps.alert } : event.aps?.alert
  return {
    type: Number([event.type, extras.type].find(type => (type ?? '') !== '') ?? 0),
    time: event.time || '',
    title: event.notificationTitle || alert?.title || '',
    body: event.notificationContent || alert?.body || '',
    raw: isIOS() ? event : extras,
    data: extras,
  }
}
