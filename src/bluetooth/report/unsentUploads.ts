// Readings that a watch has given up and the back end has not taken yet. The phone holds the only copy,
// so they outlive a restart and a sign-out, each under the user it was read for.
import type { UploadGroup } from '@/domain/watch/uploads'
import dayjs from 'dayjs'
import { bluetoothLogger } from '@/bluetooth/logger'
import { storage } from '@/utils/storage'

/** Beyond these, new readings stay on their watch: each group is a request in every run, and the app needs its storage too. */
const MAX_GROUPS = 50
const MAX_CHARACTERS = 500_000
/** The back end has one code for a passing fault and for a record that it will never take: only time tells them apart. */
const MAX_DAYS_REFUSED = 7

const textOf = ({ record }: UploadGroup) => JSON.stringify(record)
const isFull = (groups: UploadGroup[]) => groups.length >= MAX_GROUPS || JSON.stringify(groups).length >= MAX_CHARACTERS

const keyOf = (userId: number) => `unsent-watch-uploads__${userId}` as const

function change(userId: number, edit: (groups: UploadGroup[]) => UploadGroup[]) {
  try {
    const groups = edit(storage.get(keyOf(userId)) ?? [])
    if (groups.length)
      storage.set(keyOf(userId), groups)
    else
      storage.remove(keyOf(userId))
    // In the app, a write that fails does not throw.
    if ((storage.get(keyOf(userId))?.length ?? 0) !== groups.length)
      throw new Error('写入的数据未能保存')
    return true
  }
  catch (error) {
    bluetoothLogger.error('待上报健康数据保存失败', { error })
    return false
  }
}

export const unsentUploads = {
  of(userId: number) {
    try {
      return storage.get(keyOf(userId)) ?? []
    }
    catch (error) {
      bluetoothLogger.error('待上报健康数据读取失败', { error })
      return []
    }
  },

  /** False when there is no room for them. */
  add(userId: number, groups: UploadGroup[]) {
    return !isFull(this.of(userId)) && change(userId, stored => [...stored, ...groups])
  },

  drop(group: UploadGroup) {
    const text = textOf(group)
    change(group.record.userId, stored => stored.filter(other => textOf(other) !== text))
  },

  /** For a group that the back end has refused while it took others. In the end it is given up. */
  noteRefusal(group: UploadGroup) {
    const refusedOn = [...new Set(group.refusedOn).add(dayjs().format('YYYY-MM-DD'))]
    if (refusedOn.length >= MAX_DAYS_REFUSED) {
      bluetoothLogger.error('待上报健康数据多日被拒绝，已放弃', { request: group.record, refusedOn })
      this.drop(group)
    }
    else if (refusedOn.length !== group.refusedOn?.length) {
      const text = textOf(group)
      change(group.record.userId, stored => stored.map(other => textOf(other) === text ? { ...other, refusedOn } : other))
    }
  },
}
