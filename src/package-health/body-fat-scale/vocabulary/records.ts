type Tree = Record<string, unknown>

export const hasOwnKey = (record: object, key: string) => Object.prototype.hasOwnProperty.call(record, key)

const isObject = (value: unknown): value is Tree => typeof value === 'object' && value !== null

export function deepEqualRecords(a: unknown, b: unknown): boolean {
  if (a === b)
    return true
  if (!isObject(a) || !isObject(b))
    return false
  const keys = Object.keys(a)
  return keys.length === Object.keys(b).length && keys.every(key => hasOwnKey(b, key) && deepEqualRecords(a[key], b[key]))
}

export const snakeToCamel = (text: string) => text.replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase())

export const camelToSnake = (text: string) => text.replace(/[A-Z]/g, '_$&').toLowerCase()

/** Renames the keys at every depth, in place. */
export function convertKeyCase<Value>(tree: Value, mode: 'hump' | 'snake' = 'hump'): Value {
  if (Array.isArray(tree)) {
    tree.forEach(item => convertKeyCase(item, mode))
  }
  else if (isObject(tree)) {
    const record: Tree = tree
    for (const [key, value] of Object.entries(record)) {
      const renamed = mode === 'hump' ? snakeToCamel(key) : camelToSnake(key)
      if (renamed !== key) {
        record[renamed] = value
        delete record[key]
      }
      convertKeyCase(value, mode)
    }
  }
  return tree
}
