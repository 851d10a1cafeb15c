/**
 * Keeps values in uni storage as records that carry their own lifetime. A call for a single key
 * goes through `withKey`, which builds the stored key and runs the work inside `attempt`, so that
 * a throw ends as a logged false. Version, tag and whitelist live on the instance: the first two
 * become part of the stored keys, the third limits what `clear` removes. Clearing and inspection
 * walk the raw storage keys instead, and so reach entries of other tags too.
 */
export interface CacheRecord<T = unknown> {
  data: T
  /** Lifetime in seconds; 0 never expires. */
  cacheTime: number
  expires: number
}

interface Whitelist {
  exact: string[]
  prefixes: string[]
}

interface CacheOptions {
  cacheSelfInspection?: boolean
  cacheTag?: string | number
  version?: string
  clearWhitelist?: Partial<Whitelist>
}

const VERSION_KEY = '__cache__version__'
const TAG_KEY = '__cache__tag__'
/**
 * Needs at least one dot, so "user-info__1.2.0__42" loses "__1.2.0" while a plain numeric tag such
 * as "__42" stays.
 */
const LEGACY_VERSION = /__\d+(?:\.\d+)+/
const ALWAYS_SPARED: Whitelist = { exact: ['pairedDevices'], prefixes: [] }

const storedKeys = () => uni.getStorageInfoSync().keys
/**
 * A lifetime of 0 is ruled out before `expires` is compared. Plain values that are no records have
 * no `cacheTime` and so never count as expired.
 */
const isExpired = (record?: CacheRecord) => !!record && record.cacheTime > 0 && record.expires < Date.now()
/**
 * Empty texts must go: every key starts with an empty prefix, so a single one would spare the
 * whole storage.
 */
const texts = (list: unknown): string[] => Array.isArray(list) ? [...new Set(list.filter(entry => entry && typeof entry === 'string'))] : []

function spares({ exact, prefixes }: Whitelist, key: string) {
  // An exact entry also covers its tagged forms: "push-user" spares "push-user__42", but not
  // "push-users".
  return exact.some(entry => key === entry || key.startsWith(`${entry}__`)) || prefixes.some(prefix => key.startsWith(prefix))
}

/** A full or broken storage must never stop the app: a failure is logged and answered with false. */
function attempt<T>(failure: string, operation: () => T, ...details: unknown[]): T | false {
  try {
    return operation()
  }
  catch (error) {
    console.error(failure, ...details, error)
    return false
  }
}

/** Goes on after a key that fails, and counts those. */
function removeEach(keys: string[], failure: string) {
  // A successful removal gives undefined, so only a throw, which `attempt` turns into false, is
  // counted.
  return keys.filter(key => attempt(failure, () => uni.removeStorageSync(key), key) === false).length
}

/**
 * Gives undefined, which lets a caller tell a refused argument from the false of a failed
 * operation.
 */
function refuseArguments(): undefined {
  console.error('参数异常，请检查参数')
}

function migrateLegacyKeys() {
  try {
    for (const key of storedKeys().filter(key => !key.startsWith('__cache__') && LEGACY_VERSION.test(key))) {
      const currentKey = key.replace(LEGACY_VERSION, '')
      // A value already stored under the current key wins over the legacy one, which is removed
      // either way.
      if (!uni.getStorageSync(currentKey))
        uni.setStorageSync(currentKey, uni.getStorageSync(key))
      uni.removeStorageSync(key)
    }
  }
  catch (error) {
    console.warn('迁移历史缓存 key 失败', error)
  }
}

/** Values with a lifetime over the phone's storage, each key tagged with the signed-in user's id. */
export class StorageCache<Values = Record<string, unknown>> {
  private static instance?: StorageCache<any>

  private readonly inspects: boolean
  private tag: string | number
  private version: string
  /**
   * Assigned through `setClearWhitelist` in the constructor, which the compiler can't follow;
   * hence the exclamation mark.
   */
  private whitelist!: Whitelist

  constructor({ cacheSelfInspection = true, cacheTag = '', version = '', clearWhitelist }: CacheOptions = {}) {
    this.inspects = cacheSelfInspection
    this.tag = cacheTag
    this.version = version
    // Has to come before the inspection, which may call `clear` and then reads the whitelist.
    this.setClearWhitelist(clearWhitelist)
    migrateLegacyKeys()
    attempt('set 缓存 失败', () => uni.setStorageSync(VERSION_KEY, version))
    this.selfInspection()
  }

  /**
   * Only the first call creates the instance, so the options of later calls have no effect.
   * `Values` is the caller's claim and is not checked at run time.
   */
  static getInstance<Values>(options?: CacheOptions): StorageCache<Values> {
    return StorageCache.instance ??= new StorageCache(options)
  }

  setVersion(version: string) {
    if (!version)
      return console.error('版本号不能为空')
    console.log('设置缓存版本号为：', version)
    console.warn('请注意：缓存自检必须在版本号设置之前执行，否则可能会导致缓存过期版本数据无法自动清理！！！')
    this.version = version
    attempt('set 缓存 失败', () => uni.setStorageSync(VERSION_KEY, version))
  }

  /**
   * Entries of the former tag stay in storage but are no longer found, since the tag is part of
   * each stored key. Being stored itself, the tag outlasts a restart.
   */
  setCacheTag(tag: string | number) {
    if (!tag)
      return console.error('缓存标识符不能为空')
    this.tag = tag
    attempt('set 缓存 失败', () => uni.setStorageSync(TAG_KEY, tag))
  }

  has(key: keyof Values & string) {
    return this.withKey(key, 'has 缓存失败', stored => storedKeys().includes(stored))
  }

  /** Does not look at expiry. False when there is nothing. */
  get<K extends keyof Values & string>(key: K) {
    return this.withKey(key, 'get 缓存 失败', stored => this.read<K>(stored)?.data ?? false)
  }

  /**
   * Hands out the whole record, lifetime included, even when it has expired.
   */
  getData<K extends keyof Values & string>(key: K) {
    return this.withKey(key, 'getCacheData 缓存 失败', stored => this.read<K>(stored) ?? false)
  }

  /** Like `get`, but an expired value is removed and counts as nothing. */
  getIf<K extends keyof Values & string>(key: K) {
    return this.withKey(key, 'getIf 缓存 失败', (stored) => {
      const record = this.read<K>(stored)
      if (!isExpired(record))
        return record?.data ?? false
      uni.removeStorageSync(stored)
      return false
    })
  }

  set<K extends keyof Values & string>(key: K, data: Values[K], seconds = 0) {
    if (data === null || data === undefined)
      return refuseArguments()
    return this.withKey(key, 'set 缓存 失败', (stored) => {
      // With 60 seconds at time 1,000,000 the record expires at 1,060,000. Zero, false and empty
      // text are stored like other data, but a stored false reads the same as nothing.
      uni.setStorageSync(stored, { data, cacheTime: seconds, expires: Date.now() + seconds * 1000 } satisfies CacheRecord)
      return true
    })
  }

  remove(keys: (keyof Values & string) | (keyof Values & string)[]) {
    // A list is worked through to its end even if a key fails, and gives true only if none did.
    if (Array.isArray(keys))
      return attempt('remove 缓存 失败', () => removeEach(keys.map(key => this.storedKey(key)), 'remove 删除单个缓存失败') === 0)
    return this.withKey(keys, 'remove 缓存 失败', (stored) => {
      uni.removeStorageSync(stored)
      return true
    })
  }

  setClearWhitelist(whitelist?: Partial<Whitelist>) {
    // Replaces the former whitelist as a whole: a part that is left out becomes empty.
    // `ALWAYS_SPARED` is kept apart and is not affected.
    this.whitelist = { exact: texts(whitelist?.exact), prefixes: texts(whitelist?.prefixes) }
  }

  /** Removes every key of the app that no whitelist spares, plain storage and the session included. */
  clear() {
    return attempt('clear 缓存 失败', () => {
      const all = storedKeys()
      const unwanted = all.filter(key => !spares(ALWAYS_SPARED, key) && !spares(this.whitelist, key))
      // Of 10 keys with 3 spared and 1 failing, 7 are unwanted, 6 are logged as removed, and the
      // result is false.
      const failedCount = removeEach(unwanted, 'clear 删除单个缓存失败')
      console.log('clear 缓存完成', {
        totalCount: all.length,
        removedCount: unwanted.length - failedCount,
        preservedCount: all.length - unwanted.length,
        failedCount,
      })
      return failedCount === 0
    })
  }

  /**
   * Asks no whitelist, so even the keys in `ALWAYS_SPARED` go.
   */
  clearAll() {
    return attempt('clearAll 缓存失败', () => {
      uni.clearStorageSync()
      console.log('clearAll 缓存完成')
      return true
    })
  }

  /** Drops everything after a change of version, and otherwise the expired records of all users. */
  selfInspection() {
    return !this.inspects || attempt('selfInspection 缓存 失败', () => {
      if (this.version !== uni.getStorageSync(VERSION_KEY)) {
        console.warn('缓存版本号不一致，清空所有缓存')
        return this.clear()
      }
      for (const key of storedKeys()) {
        // Caught key by key, so that one unreadable entry doesn't end the walk over the rest.
        try {
          if (isExpired(uni.getStorageSync(key)))
            uni.removeStorageSync(key)
        }
        catch {
          console.warn(`跳过异常缓存数据: ${key}`)
        }
      }
      return true
    })
  }

  private read<K extends keyof Values>(storedKey: string): CacheRecord<Values[K]> | undefined {
    // The platform gives an empty text for a missing key; as undefined it works with the `?.` and
    // `??` of the callers.
    return uni.getStorageSync(storedKey) || undefined
  }

  private withKey<T>(key: string, failure: string, operation: (storedKey: string) => T) {
    // The stored key is built inside `attempt`, because that too reads storage and may throw.
    return key ? attempt(failure, () => operation(this.storedKey(key))) : refuseArguments()
  }

  /** A version or tag that an earlier run left in storage is picked up at first use. */
  private storedKey(key: string) {
    const earlierVersion = !this.version && uni.getStorageSync(VERSION_KEY)
    if (earlierVersion)
      this.setVersion(earlierVersion)
    this.tag ||= uni.getStorageSync(TAG_KEY)
    // Empty parts are dropped: "auth-id" with no version and tag 42 becomes "auth-id__42", and
    // without a tag it stays "auth-id".
    return [key, this.version, this.tag].filter(Boolean).join('__')
  }
}
