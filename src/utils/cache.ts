import type { UserProfile } from '@/domain/user'
import { StorageCache } from './StorageCache'

/** Every key of the cache. Unlike plain storage, it keeps the values of different users apart. */
export interface CachedValues {
  'user-info': UserProfile
  'auth-id': string
  'sign-recode-count': number
  'msgUnReadCount': number
}

export const appCache = StorageCache.getInstance<CachedValues>()
