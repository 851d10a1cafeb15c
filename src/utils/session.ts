import type { UserInfoBean } from '@/domain/account/user'
import { storage } from './storage'

export function isLogin() {
  return !!storage.get('token')
}

/** The stricter test: the whole session is there, not only its token. */
export function hasLoginSession() {
  return (['token', 'tokenId', 'userId'] as const).every(key => storage.get(key) !== undefined)
}

/** The stored record of the signed-in user; nothing when there is none or it can't be read. */
export function readUserInfoBean(): UserInfoBean | undefined {
  try {
    const bean = JSON.parse(storage.get('userInfoBean') ?? 'null')
    return bean ? { ...bean, user: bean.user ?? bean.userInfo } : undefined
  }
  catch {
    return undefined
  }
}

/**
 * Call it before a request whose answer gets stored, and ask the result afterwards:
 * an answer that arrives after a sign-out must not write the former user back.
 */
export function watchSession() {
  const token = storage.get('token')
  return { isUnchanged: () => storage.get('token') === token }
}
