import type { BluetoothLogRecord } from '@/domain/watch/bluetoothLog'
import { storage } from '@/utils/storage'
import { getPhoneProfile } from '#phone/profile'

const STORAGE_KEY = 'app-log-cache'
const MAX_RECORDS = 5000
const PERSIST_DELAY_MS = 300
/** A write costs as much as the list is long, so every further 500 records make writes rarer. */
const RECORDS_PER_DELAY = 500
/** A browser gives the whole app 5 MB and WeChat gives a key 1 MB; a character takes up to three bytes. */
const SMALL_STORAGE_CHARACTERS = 300_000

const isRoutine = (record: BluetoothLogRecord) => record.level === 'info' && record.outcome === 'progress'

const sizes = new WeakMap<BluetoothLogRecord, number>()

function sizeOf(record: BluetoothLogRecord) {
  if (!sizes.has(record))
    sizes.set(record, JSON.stringify(record).length + 1)
  return sizes.get(record)!
}

/** Where storage is small, the newest of the records that matter get the room first. */
function fitToStorage(records: BluetoothLogRecord[]) {
  const { uniPlatform, isWebBuild } = getPhoneProfile()
  if (uniPlatform === 'app' && !isWebBuild)
    return records
  let room = SMALL_STORAGE_CHARACTERS
  const kept = new Set<BluetoothLogRecord>()
  for (const record of [...records.filter(isRoutine), ...records.filter(record => !isRoutine(record))].reverse()) {
    if (sizeOf(record) <= room) {
      room -= sizeOf(record)
      kept.add(record)
    }
  }
  return records.filter(record => kept.has(record))
}

function readStored() {
  try {
    const stored = storage.get(STORAGE_KEY)
    return Array.isArray(stored) ? stored.filter(record => record?.logId) : []
  }
  catch (error) {
    console.error('[Logger] 日志缓存读取失败，已忽略', error)
    return []
  }
}

/** The records that are not uploaded yet, oldest first. Storage carries them over to the next run. */
export class PendingLogs {
  /** The batch that is being uploaded: the cap never takes its records. */
  inFlight = new Set<BluetoothLogRecord>()

  private records = readStored()
  private sequence = this.records.reduce((highest, record) => Math.max(highest, Number(record.sequence) || 0), 0)
  /** Whose watch and readings the records tell of. */
  private userId = this.records.map(record => record.context?.common?.userId).filter(Boolean).pop()
  private isSignedOut = false
  private timer?: ReturnType<typeof setTimeout>

  constructor() {
    this.trim()
  }

  get isEmpty() {
    return this.records.length === 0
  }

  nextSequence() {
    return ++this.sequence
  }

  oldest(count: number) {
    return this.records.slice(0, count)
  }

  add(record: BluetoothLogRecord) {
    this.records.push(record)
    this.trim()
    this.timer ??= setTimeout(() => this.persist(), PERSIST_DELAY_MS * Math.ceil(this.records.length / RECORDS_PER_DELAY))
  }

  removeInFlight() {
    this.records = this.records.filter(record => !this.inFlight.has(record))
  }

  /** Another user's records go: they would be uploaded under this one's session. */
  signIn(userId: unknown) {
    const isAnother = this.userId && String(this.userId) !== String(userId)
    this.userId = userId
    this.isSignedOut = false
    if (isAnother) {
      this.records = []
      this.persist()
    }
  }

  /** Nothing is stored until the next sign-in: what is logged from now on may still be about the former user's watch. */
  signOut() {
    this.isSignedOut = true
    this.persist()
  }

  persist() {
    this.cancelPersist()
    try {
      const records = this.isSignedOut ? [] : fitToStorage(this.records)
      if (records.length)
        storage.set(STORAGE_KEY, records)
      else
        storage.remove(STORAGE_KEY)
    }
    catch (error) {
      console.error('[Logger] 日志缓存写入失败，已忽略', error)
    }
  }

  cancelPersist() {
    clearTimeout(this.timer)
    this.timer = undefined
  }

  private trim() {
    for (const mayGo of [isRoutine, () => true]) {
      while (this.records.length > MAX_RECORDS) {
        const oldest = this.records.findIndex(record => mayGo(record) && !this.inFlight.has(record))
        if (oldest < 0)
          break
        this.records.splice(oldest, 1)
      }
    }
  }
}
