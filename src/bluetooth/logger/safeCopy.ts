/*
 * Copies a value recursively into plain data: `copy` chooses by type, and `copyFields` and
 * `copyBytes` handle objects and binary data. One `seen` set goes through the whole recursion and
 * ends cycles. Secrets are replaced on the way, by field name or within strings, so no unmasked
 * copy arises in between.
 */
import { isSecretField, REDACTED, withoutSecrets } from './secrets'

/**
 * An error's `message` and `cause` are not enumerable and its `name` is inherited, so
 * `Object.keys` would miss them; other fields are left out.
 */
const ERROR_FIELDS = ['name', 'message', 'code', 'errCode', 'statusCode', 'errMsg', 'resultCode', 'taskName', 'owner', 'scope', 'logContext', 'cause']

/** By tag and not by `instanceof`: what a native bridge hands over may come from another realm. */
export const tagOf = (value: unknown) => Object.prototype.toString.call(value).slice(8, -1)
export const isError = (value: unknown) => value instanceof Error || tagOf(value) === 'Error'

const unserializable = (failure: unknown) => `[Unserializable: ${(failure as Error | undefined)?.message || 'unknown'}]`

function copyBytes(source: ArrayBuffer | ArrayBufferView) {
  // A view may show only part of its buffer, so offset and length must be passed on.
  const bytes = ArrayBuffer.isView(source) ? new Uint8Array(source.buffer, source.byteOffset, source.byteLength) : new Uint8Array(source)
  return { type: tagOf(source), byteLength: bytes.length, hexValue: Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('') }
}

function copyFields(source: Record<string, unknown>, names: string[], seen: Set<object>) {
  const fields: Record<string, unknown> = {}
  for (const name of names) {
    try {
      const value = source[name]
      if (value !== undefined)
        fields[name] = isSecretField(name) ? REDACTED : copy(value, seen)
    }
    catch (failure) {
      // Caught for each field, so one throwing getter costs that field and its siblings survive.
      fields[name] = unserializable(failure)
    }
  }
  return fields
}

function copy(value: unknown, seen: Set<object>): unknown {
  if (value === undefined)
    return '[undefined]'
  if (typeof value === 'string')
    return withoutSecrets(value)
  if (typeof value === 'function')
    return `[Function ${value.name || 'anonymous'}]`
  if (typeof value === 'bigint' || typeof value === 'symbol')
    return value.toString()
  if (value === null || typeof value !== 'object')
    return value
  // Comes before the general object branch, which would list bytes as numbered fields.
  if (ArrayBuffer.isView(value) || tagOf(value) === 'ArrayBuffer')
    return copyBytes(value as ArrayBuffer)
  if (seen.has(value))
    return '[Circular]'
  seen.add(value)
  // `Array.from` also visits holes, which become '[undefined]' and keep the positions.
  if (Array.isArray(value))
    return Array.from(value, element => copy(element, seen))
  const source = value as Record<string, unknown>
  return copyFields(source, isError(value) ? ERROR_FIELDS : Object.keys(source), seen)
}

/** Any value as plain data that can be stored and uploaded, without the session's secrets. Never fails. */
export function safeCopy(value: unknown) {
  try {
    return copy(value, new Set())
  }
  catch (failure) {
    return unserializable(failure)
  }
}
