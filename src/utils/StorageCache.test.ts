/*
 * Exercises the cache against uni's storage, looking at both its return values and the raw keys it
 * leaves behind. Keys are built from a name, an optional version and an optional user tag, and
 * records carry a lifetime and an expiry time. Building a cache already has effects: it can drop
 * expired records and move values from versioned keys, so the tests fill the storage before or
 * after that step on purpose.
 */
import { expect, it, vi } from 'vitest'
import { StorageCache } from './StorageCache'

/**
 * Hides the cache's own bookkeeping keys and sorts the rest, so that the order of storing doesn't
 * matter.
 */
const keys = () => uni.getStorageInfoSync().keys.filter(key => !key.startsWith('__cache__')).sort()
const store = (values: object) => Object.entries(values).forEach(([key, value]) => uni.setStorageSync(key, value))

function breakDown(): never {
  throw new Error('storage is broken')
}

it('keeps users apart, and finds the last user again after a restart', () => {
  const cache = new StorageCache()
  cache.set('name', 'nobody')
  cache.setCacheTag(1024)
  expect([cache.has('name'), cache.get('name'), cache.getData('name')]).toEqual([false, false, false])

  cache.set('name', 0)
  // A fresh instance gets no tag and still finds the value, so the tag was persisted. The stored 0
  // must not be mistaken for the false of an absent key.
  expect(new StorageCache().get('name')).toBe(0)
  cache.setVersion('7')
  cache.set('name', 'versioned')
  expect(keys()).toEqual(['name', 'name__1024', 'name__7__1024'])
})

it('looks at expiry in getIf but not in get, and never for a lifetime of 0', () => {
  vi.useFakeTimers({ now: 5000 })
  const cache = new StorageCache()
  cache.set('minute', 'a', 60)
  cache.set('forever', 'b')
  // The lifetime is in seconds and the expiry in milliseconds: 5000 + 60 * 1000 = 65000.
  expect(cache.getData('minute')).toEqual({ data: 'a', cacheTime: 60, expires: 65_000 })
  expect(cache.getIf('minute')).toBe('a')

  vi.advanceTimersByTime(61_000)
  // The order matters: `get` still returns the expired value, then `getIf` refuses it and removes
  // the record.
  expect([cache.get('minute'), cache.getIf('minute'), cache.getIf('forever')]).toEqual(['a', false, 'b'])
  expect(keys()).toEqual(['forever'])
})

it('drops the expired records of every user at the start, and nothing else', () => {
  store({ a__1: { cacheTime: 1, expires: 1 }, a__2: { cacheTime: 1, expires: 1 }, b__1: { cacheTime: 0, expires: 1 }, token: 't' })
  void new StorageCache({ cacheSelfInspection: false })
  expect(keys()).toHaveLength(4)
  const cache = new StorageCache({ cacheTag: 1 })
  // Tag 1 doesn't spare the record of user 2. `b__1` stays because its lifetime is 0, and `token`
  // because it is no record with an expiry.
  expect(keys()).toEqual(['b__1', 'token'])

  // A stored version that differs from the cache's own makes the inspection clear everything, even
  // `token`.
  store({ __cache__version__: 'other' })
  cache.selfInspection()
  expect(keys()).toEqual([])
})

it('moves values from versioned keys, without overwriting newer ones', () => {
  store({ 'a__1.2.0__1024': 'old', 'b__1.2__1024': 'old', 'b__1024': 'new' })
  void new StorageCache()
  // The old value of `b` is discarded along with its versioned key, since an unversioned one
  // exists.
  expect(keys().map(key => [key, uni.getStorageSync(key)])).toEqual([['a__1024', 'old'], ['b__1024', 'new']])
})

it('clears plain storage too, but spares the paired devices and the whitelist', () => {
  // An empty prefix would match all keys; it is ignored, as the loss of `token` shows.
  const cache = new StorageCache({ clearWhitelist: { exact: ['theme'], prefixes: ['keep-', ''] } })
  store({ 'pairedDevices': 1, 'pairedDevices__1024': 1, 'pairedDevicesList': 1, 'token': 1, 'theme__1': 1, 'themes': 1, 'keep-me': 1 })
  expect(cache.clear()).toBe(true)
  // Exact names also cover their tagged keys, such as `theme__1`, but not longer names such as
  // `themes`.
  expect(keys()).toEqual(['keep-me', 'pairedDevices', 'pairedDevices__1024', 'theme__1'])
  cache.clearAll()
  expect(keys()).toEqual([])
})

it('goes on after a key that cannot be removed, and reports it', () => {
  const cache = new StorageCache()
  store({ stuck: 1, a: 1, b: 1 })
  // Kept before the spy replaces it, so that the mock can still remove the other keys.
  const remove = uni.removeStorageSync
  vi.spyOn(uni, 'removeStorageSync').mockImplementation(key => key === 'stuck' ? breakDown() : remove(key))

  // The failing key comes first, so `a` disappears only if the loop carries on. An empty list
  // counts as success.
  expect([cache.remove([]), cache.remove(['stuck', 'a'])]).toEqual([true, false])
  expect(keys()).toEqual(['b', 'stuck'])
  expect(cache.clear()).toBe(false)
  expect(keys()).toEqual(['stuck'])
})

it('never throws: nothing for empty arguments, false for a broken storage', () => {
  const cache = new StorageCache()
  // Undefined marks a call with nothing to do, and so differs from the false of a failure.
  expect([cache.get(''), cache.set('a', null), cache.remove('')]).toEqual([undefined, undefined, undefined])

  for (const operation of ['getStorageSync', 'setStorageSync', 'getStorageInfoSync'] as const)
    vi.spyOn(uni, operation).mockImplementation(breakDown)
  // The constructor itself must also survive a storage that throws on reading, writing and
  // listing.
  const broken = new StorageCache()
  expect([broken.get('a'), broken.getIf('a'), broken.has('a'), broken.set('a', 1), broken.clear()]).toEqual([false, false, false, false, false])
})
