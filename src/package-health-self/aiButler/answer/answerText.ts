import { readJson } from '../stream/EventStreamParser'

/** Where the back end's records may hold their text, in the order in which they are tried. */
const TEXT_PATHS = [
  ...['answer', 'content', 'text', 'message', 'msg', 'result', 'response', 'output', 'delta'].map(key => [key]),
  ...['answer', 'content', 'text', 'message', 'msg'].map(key => ['data', key]),
  ['result', 'content'],
  ['result', 'text'],
  ['output', 'text'],
  ['choices', 0, 'delta', 'content'],
  ['choices', 0, 'message', 'content'],
]

function valueAt(value: unknown, step: string | number) {
  const canStep = typeof step === 'number' ? Array.isArray(value) : !!value && typeof value === 'object'
  return canStep ? (value as Record<string | number, unknown>)[step] : undefined
}

/** The piece of the answer that one event carries, as plain text or in a record. */
export function extractAnswerText(data: unknown): string {
  if (typeof data === 'string') {
    const record = readJson(data)
    return record ? extractAnswerText(record) : data
  }
  if (!data || typeof data !== 'object')
    return ''
  for (const path of TEXT_PATHS) {
    const value = path.reduce<unknown>(valueAt, data)
    if (value && typeof value === 'string')
      return value
  }
  return extractAnswerText(valueAt(data, 'data'))
}
