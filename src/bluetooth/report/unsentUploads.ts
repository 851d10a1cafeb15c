// Readings that a watch has given up and the back end has not taken yet. The phone holds the only copy,
// so they outlive a restart and a sign-out, each under the user it was read for.
import type { UploadGroup } from './types'
import { bluetoothLogger } from '@/bluetooth/logger'
import { storage } from '@/utils/storage'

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

  /** False when storage has refused them. */
  add: (userId: number, groups: UploadGroup[]) => change(userId, stored => [...stored, ...groups]),

  drop({ record }: UploadGroup) {
    const text = JSON.stringify(record)
    change(record.userId, stored => stored.filter(group => JSON.stringify(group.record) !== text))
  },
}
