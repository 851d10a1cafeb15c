/*
 * Drives handleAuthExpired through ApiModel calls and reads what the user would notice: whether he
 * is signed in, where he is led and which toasts appear. A refusal comes either from raising the
 * person's session on the demo server or from an answer put into host.intercept. The handler keeps
 * its 3000 ms window and its flags in module variables, so all tests share them.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { setAuthExpiredHandler } from '@/api/authExpired'
import { toastFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { sessionEffects } from '@/store/sessionEffects'
import { isLogin } from '@/utils/session'
import { toast } from '@/utils/toast'
import { FATHER, personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { handleAuthExpired } from './authExpired'

const poll = () => ApiModel.user.GetUserSettings().catch(() => {})
const expiryToasts = () => toastTexts().filter(text => text === '登录状态已过期，请重新登录')

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  setAuthExpiredHandler(handleAuthExpired)
  signInAs(FATHER)
})

// Runs the 3000 ms window out. Left open, it would swallow the first refusal of the next test.
afterEach(() => void vi.runAllTimers())

it('notices the end of the session while a page polls', async () => {
  await poll()
  vi.advanceTimersByTime(1000)
  // The good answer of a second ago must not have opened the window, or this refusal would fall
  // inside it.
  personById(FATHER).session++
  await poll()

  await vi.waitUntil(() => !isLogin())
  expect(host.navigations).toEqual(['reLaunch /package-login/pages/login/index'])
})

it.each([
  ['a question', poll],
  ['a page that tells of its failure', () => ApiModel.user.GetUserSettings().catch(toastFailure('保存失败')).catch(() => {})],
  ['an upload', () => ApiModel.main.uploadImage({}, 'photo.png').catch(() => toast('上传失败'))],
])('neither ends a session nor says a word because %s of the one before it is refused late', async (_name, ask) => {
  let refuse = () => {}
  host.intercept = () => new Promise(resolve => refuse = () => resolve(envelope({ code: 403, msg: '拒绝' })))
  const late = ask()
  // A new session begins while the request of the old one is still under way. The handler gets a
  // bare code and can't tell the two apart, so the late 403 has to be kept from it.
  uni.clearStorageSync()
  personById(FATHER).session++
  signInAs(FATHER)
  refuse()
  await late
  await vi.advanceTimersByTimeAsync(500)
  expect([isLogin(), host.navigations, toastTexts()]).toEqual([true, [], []])
})

it('tells of a wrong password although a late answer to the former session has come just before', async () => {
  let refuse = () => {}
  host.intercept = () => new Promise(resolve => refuse = () => resolve(envelope({ code: 500, msg: '系统繁忙' })))
  const late = poll()
  uni.clearStorageSync()
  refuse()
  await late
  host.intercept = () => envelope({ code: 500, msg: '密码错误' })
  await useUserStore().passwordLogin({ phone: '13800138000', userPwd: 'abc12345' }).catch(() => {})
  expect(toastTexts()).toEqual(['密码错误'])
})

it.each([
  ['it has ended', () => useWatchStatusStore().isupgrade = false],
  ['its page has been left', () => host.pages = [{ route: 'pages/health/index' }]],
])('breaks no watch\'s upgrade off, and ends the session once %s', async (_name, happen) => {
  personById(FATHER).session++
  useWatchStatusStore().isupgrade = true
  host.pages = [{ route: 'pages/mine/index' }, { route: 'package-mine/pages/wear-mgmt/index' }]
  await poll()
  expect([isLogin(), host.navigations]).toEqual([true, []])
  // Each row takes away one of the two conditions of isUpgradeOpen. The refusal before this
  // returned ahead of endSession and opened no window, so the next one acts without any time
  // advanced.
  happen()
  await poll()
  await vi.waitUntil(() => !isLogin())
})

it('speaks once for a burst of refusals, and again after a quiet while', async () => {
  // Code 500 is no refusal, 401 speaks, 403 one second later falls in the window, and 3000 ms
  // after that the window has closed.
  for (const [pause, code, toasts] of [[0, 500, 0], [0, 401, 1], [1000, 403, 1], [3000, 403, 2]]) {
    vi.advanceTimersByTime(pause)
    host.intercept = () => envelope({ code, msg: '拒绝' })
    await poll()
    expect(expiryToasts()).toHaveLength(toasts)
  }
})

it.each([[200, 401], [401, 401], [403, 403]])('lets nothing talk over the end of the session: status %i, code %i', async (statusCode, code) => {
  host.intercept = () => ({ statusCode, data: { code, msg: '拒绝' } })
  const save = () => ApiModel.user.GetUserSettings().catch(() => toast('保存失败'))
  await save()
  await vi.advanceTimersByTimeAsync(500)
  expect(isLogin()).toBe(false)
  // Still inside the window, so endSession doesn't run again and hadSession stays true from the
  // first refusal. That mutes the page's toast although the user is a guest by now.
  await save()
  await vi.advanceTimersByTimeAsync(500)
  toast('请输入手机号')
  expect(toastTexts()).toEqual(['登录状态已过期，请重新登录', '请输入手机号'])
})

it('says nothing of other failures while a watch holds the end of the session up', async () => {
  // Logout waits these 2000 ms with isEnding set. The 500 that comes after 1000 ms meets that flag
  // and is muted, though it is no expired code.
  sessionEffects.beforeSignOut = () => new Promise(resolve => setTimeout(resolve, 2000))
  onTestFinished(() => void delete sessionEffects.beforeSignOut)
  personById(FATHER).session++
  await poll()
  await vi.advanceTimersByTimeAsync(1000)
  host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
  await poll()
  expect([isLogin(), toastTexts()]).toEqual([true, ['登录状态已过期，请重新登录']])
  await vi.advanceTimersByTimeAsync(1000)
  expect(isLogin()).toBe(false)
})

it('leaves the last word to the back end when there was no session to end', async () => {
  uni.clearStorageSync()
  // endSession finds no login and sets hadSession to false, so nothing is muted and the back end's
  // message comes last.
  host.intercept = () => envelope({ code: 403, msg: '账号已停用' })
  await poll()
  expect(toastTexts().at(-1)).toBe('账号已停用')
})

it('signs out when an upload is answered with 403', async () => {
  host.intercept = () => envelope({ code: 403, msg: '拒绝' })
  await expect(ApiModel.main.uploadImage({}, 'photo.png')).rejects.toBe('拒绝')
  expect(toastTexts()).toEqual(['登录状态已过期，请重新登录'])
  await vi.waitUntil(() => !isLogin())
})
