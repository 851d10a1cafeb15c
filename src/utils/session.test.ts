import { expect, it } from 'vitest'
import { hasLoginSession, isLogin, readUserInfoBean, watchSession } from './session'
import { storage } from './storage'

it('tells a bare token from a whole session', () => {
  expect(isLogin()).toBe(false)
  storage.set('token', 't')
  storage.set('userId', 7)
  storage.set('tokenId', undefined)
  expect([isLogin(), hasLoginSession()]).toEqual([true, false])
  storage.set('tokenId', 'i')
  expect(hasLoginSession()).toBe(true)
})

it.each([
  ['{"user":{"id":1},"userInfo":{"id":2}}', 1],
  ['{"userInfo":{"id":2}}', 2],
  ['{broken', undefined],
  [undefined, undefined],
])('finds the user in the stored text %j', (text, id) => {
  storage.set('userInfoBean', text)
  expect(readUserInfoBean()?.user?.id).toBe(id)
})

it('notices that someone else has signed in meanwhile', () => {
  storage.set('token', 'first')
  const session = watchSession()
  expect(session.isUnchanged()).toBe(true)
  storage.set('token', 'second')
  expect(session.isUnchanged()).toBe(false)
})
