import type { RegisterForm } from '@/domain/account/user'
import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, it, vi } from 'vitest'
import { bluetoothLogger } from '@/bluetooth/logger'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { onAppEvent } from '@/events'
import { attachSessionEffects } from '@/services/sessionEffects'
import { globalData } from '@/store/globalData'
import { appCache } from '@/utils/cache'
import { readUserInfoBean } from '@/utils/session'
import { storage } from '@/utils/storage'
import { pushState } from '~demo/phone/push'
import { BUTLER_ID, DAUGHTER, FATHER, loginAnswerOf, MOTHER, PASSWORD, personById, SMS_CODE, UNCLE } from '~demo/server/data/people'
import { storedSession } from '~demo/storedSession'
import { deliver, envelope, host, toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { useUserStore } from './user'

attachSessionEffects()

type Store = ReturnType<typeof useUserStore>

const FATHERS_PHONE = '13800000001'
const newcomer: RegisterForm = { phone: '13900000009', name: '王芳', code: SMS_CODE, password: '平安123', sex: '2', birthday: '1960-05-01', birthdayType: '1' }

const stored = () => Object.fromEntries([...host.storage].map(([key, value]) => [key, JSON.parse(value)]))
const switchesArrived = () => vi.waitUntil(() => storage.get('goodsType'))
const requestTo = (path: string) => host.requests.find(request => request.url.includes(path))

async function signIn(personId: number) {
  await useUserStore().passwordLogin({ phone: personById(personId).phone, userPwd: PASSWORD })
  await switchesArrived()
}

/** Keeps the next request on its way until the returned function is called. */
function holdNextRequest() {
  let release!: () => void
  const held = new Promise<void>(resolve => release = resolve)
  host.intercept = () => {
    host.intercept = undefined
    return held
  }
  return release
}

describe('signing in', () => {
  it.each<[string, (store: Store) => Promise<unknown>]>([
    ['password', store => store.passwordLogin({ phone: FATHERS_PHONE, userPwd: PASSWORD })],
    ['code', store => store.codeLogin({ phone: FATHERS_PHONE, code: SMS_CODE })],
    ['one tap', store => store.oneKeyLogin({ token: `demo-one-tap-${FATHERS_PHONE}` })],
    ['token', store => store.tokenLogin({ authId: 'demo-auth-1001', authToken: 'demo-token-1001-1' })],
  ])('by %s has the whole session in place when the pages are told', async (_, login) => {
    const seen: unknown[] = []
    onAppEvent('bindResult', () => seen.push([storage.get('user-id'), storage.get('butlerId'), JSON.parse(storage.get('userInfoBean')!).user.name]))
    await login(useUserStore())
    await switchesArrived()

    expect(seen).toEqual([[FATHER, BUTLER_ID, '陈建国']])
    expect(globalData.userInfo).toEqual(readUserInfoBean())
    expect(JSON.stringify(host.requests[0])).toContain('wx0000000000000001')
    expect(host.toasts).toEqual([])
  })

  it('stores what the demo’s ready-made session holds, and ties push and the log to the user', async () => {
    await signIn(DAUGHTER)
    const withoutTimes = (values: object) => JSON.parse(JSON.stringify(values, (key, value) => key === 'expires' ? 0 : value))
    expect(withoutTimes(stored())).toEqual({ ...storedSession(DAUGHTER), 'push-user': DAUGHTER })
    expect(pushState.aliases).toEqual(['user_release_1003'])
    expect(bluetoothLogger.log('').context.common).toEqual({ userId: DAUGHTER })
  })

  it.each<[string, (store: Store) => Promise<unknown>]>([
    ['手机号或密码错误', store => store.passwordLogin({ phone: FATHERS_PHONE, userPwd: 'wrong' })],
    ['验证码错误', store => store.codeLogin({ phone: FATHERS_PHONE, code: '000000' })],
    ['该手机号尚未注册，请先注册', store => store.codeLogin({ phone: newcomer.phone, code: SMS_CODE })],
    ['登录链接已失效', store => store.tokenLogin({ authId: 'demo-auth-1001', authToken: 'stale' })],
    ['该手机号已注册，请直接登录', store => store.registerAccount({ ...newcomer, phone: FATHERS_PHONE })],
    ['验证码错误', store => store.registerAccount({ ...newcomer, code: '' })],
  ])('refused with %s leaves no trace', async (message, login) => {
    await expect(login(useUserStore())).rejects.toBeDefined()
    expect([toastTexts(), stored(), host.events]).toEqual([[message], {}, []])
  })

  it('lets the auth id stand in for a missing token id, and survives a failure of the switches', async () => {
    host.intercept = () => envelope({ code: 500, msg: '繁忙' })
    useUserStore().setUserInfo({ ...loginAnswerOf(personById(FATHER)), tokenId: undefined })
    await vi.waitUntil(() => host.toasts.length)
    expect(storage.get('tokenId')).toBe('demo-auth-1001')
  })
})

it('keeps the user\'s id as a number, however it is sent, so that what he enters is his own', async () => {
  const store = useUserStore()
  const asText = <Answer>(answer: Answer): Answer => JSON.parse(JSON.stringify(answer).replaceAll(`"id":${FATHER}`, `"id":"${FATHER}"`))
  const ids = () => [storage.get('user-id'), storage.get('userId'), store.userId, store.userInfo.id, readUserInfoBean()?.user?.id]
  store.setUserInfo(asText(loginAnswerOf(personById(FATHER))))
  expect(ids()).toEqual(Array.from({ length: 5 }, () => FATHER))

  // As a former version has left it.
  uni.setStorageSync('userId', String(FATHER))
  host.intercept = request => Promise.resolve(deliver(request)).then(asText)
  await store.getUserSettings({ id: FATHER })
  expect(ids()).toEqual(Array.from({ length: 5 }, () => FATHER))
})

describe('registration', () => {
  it('makes an account whose password then works, and never sends it in the clear', async () => {
    const store = useUserStore()
    store.setInviteInfo({ invitePhone: FATHERS_PHONE, bizType: 'ACTIVITY' })
    await store.registerAccount(newcomer)
    expect(store.userInfo).toMatchObject({ name: '王芳', birthdayType: 2, watchType: -1 })

    await store.passwordLogin({ phone: newcomer.phone, userPwd: newcomer.password! })
    expect(JSON.stringify(host.requests)).not.toContain(newcomer.password)
    expect(requestTo('track')).toBeUndefined()
  })

  it('follows a one-tap login with an unknown number, without code or password', async () => {
    const store = useUserStore()
    expect(await store.oneKeyLogin({ token: newcomer.phone })).toMatchObject({ code: 0, isRegister: false })
    expect(host.navigations).toEqual(['navigateTo /package-login/pages/register/index?phone=13900000009&registerType=2'])
    expect([stored(), host.events]).toEqual([{}, []])

    await store.registerAccount({ ...newcomer, code: '', password: undefined })
    expect(await store.oneKeyLogin({ token: newcomer.phone })).toMatchObject({ isRegister: true })
  })

  it('credits whoever invited the user to an activity', async () => {
    const store = useUserStore()
    store.setInviteInfo({ inviteUserId: '1001', bizType: 'ACTIVITY', bizId: '7' })
    await store.registerAccount(newcomer)
    expect(requestTo('track')?.data).toMatchObject({ eventId: 'submit_register', sourceType: 'SHARE_LINK', userId: store.userId, promoterId: FATHER, promoterType: 1, bizId: '7' })
  })
})

describe('settings and switches', () => {
  it('keeps the user’s own settings over a restart', async () => {
    signInAs(FATHER)
    await useUserStore().getUserSettings({ id: String(FATHER) })
    setActivePinia(createPinia())
    expect(useUserStore().$state).toMatchObject({ userId: FATHER, authId: 'demo-auth-1001', signRecodeCount: 2, userInfo: { demonstrate: 0 } })
  })

  it('does not take a family member for the user, and gets no stranger', async () => {
    signInAs(FATHER)
    const store = useUserStore()
    expect((await store.getUserSettings({ id: MOTHER })).data.user.name).toBe('林秀英')
    await expect(store.getUserSettings({ id: UNCLE })).rejects.toBeDefined()
    expect([store.userInfo.id, stored()]).toEqual([FATHER, storedSession(FATHER)])
  })

  it('shows every page the same profile, also when what was saved can’t be loaded again', async () => {
    signInAs(FATHER)
    const store = useUserStore()
    const profiles = () => [store.userInfo, appCache.get('user-info') || undefined, readUserInfoBean()?.user, globalData.userInfo?.user]
    personById(FATHER).height = 160
    await store.getUserSettings()
    expect(profiles().map(profile => profile?.height)).toEqual([160, 160, 160, 160])

    host.intercept = () => envelope({ code: 500, msg: '繁忙' })
    await store.refreshProfile({ id: FATHER, height: '158', sex: '2', birthday: '1960-01-01', userId: 502 })
    await store.refreshProfile({ id: MOTHER, height: '150' })
    expect(profiles().map(profile => [profile?.height, profile?.name, profile?.age])).toEqual(Array.from({ length: 4 }, () => [158, '陈建国', 66]))
    expect([storage.get('sex'), storage.get('butlerId')]).toEqual([2, 502])
  })

  it('keeps no answer that was on its way when the profile was corrected', async () => {
    signInAs(FATHER)
    const store = useUserStore()
    const former = JSON.stringify((await store.getUserSettings()).data)
    let answer: undefined | (() => void)
    host.intercept = () => {
      host.intercept = () => envelope({ code: 500, msg: '繁忙' })
      return new Promise(resolve => answer = () => resolve(envelope({ data: JSON.parse(former) })))
    }
    const loading = store.getUserSettings()
    await vi.waitUntil(() => answer)
    await store.refreshProfile({ id: FATHER, height: '158' })
    answer!()
    await loading
    expect(store.userInfo.height).toBe(158)
  })

  it('takes a shop’s address only from an external shop', async () => {
    signInAs(FATHER)
    for (const switches of [{ type: '2', url: 'pages/mall', appId: 'wx9' }, { type: '1', url: 'ignored', appId: 'ignored' }]) {
      personById(FATHER).switches = switches
      await useUserStore().getUserConfigAndLimit()
      expect(stored()).toMatchObject({ goodsType: switches.type, shopUrl: 'pages/mall', shopAppId: 'wx9' })
    }
  })

  it('keeps the WeChat open id and hands it to the back end', async () => {
    signInAs(FATHER)
    const { data: openId } = await useUserStore().getOpenid()
    expect(storage.get('openID')).toBe(openId)
    await vi.waitFor(() => expect(personById(FATHER)).toHaveProperty('openId', openId))
  })
})

describe.each<[string, (store: Store) => Promise<unknown>]>([
  ['settings', store => store.getUserSettings()],
  ['switches', store => store.getUserConfigAndLimit()],
  ['open id', store => store.getOpenid()],
])('a late answer with the %s', (_, load) => {
  it.each(['a sign-out', 'another sign-in'])('is dropped after %s', async (change) => {
    signInAs(FATHER)
    const store = useUserStore()
    const release = holdNextRequest()
    const loading = load(store)
    await vi.waitUntil(() => host.requests.length)
    await store.logout()
    if (change === 'another sign-in')
      await signIn(DAUGHTER)

    const snapshot = () => JSON.stringify([stored(), store.$state, globalData])
    const before = snapshot()
    release()
    await loading
    expect(snapshot()).toBe(before)
  })
})

describe('signing out', () => {
  it('leaves nothing but the paired devices and for whom the phone gets notifications, even when the watch can’t be disconnected', async () => {
    await signIn(FATHER)
    uni.setStorageSync('pairedDevices__1001', ['T1'])
    const disconnect = vi.spyOn(await loadWatchRuntime(), 'disconnect').mockRejectedValue(new Error('busy'))
    vi.setSystemTime(Date.now() + 60_000)
    await useUserStore().logout()

    expect(disconnect).toHaveBeenCalledOnce()
    expect(stored()).toEqual({ 'pairedDevices__1001': ['T1'], 'push-user': FATHER })
    expect([useUserStore().token, useUserStore().userInfo, globalData.userInfo, appCache.get('auth-id')]).toEqual(['', {}, null, false])
    expect(bluetoothLogger.log('').context.common).toEqual({})
    expect(host.navigations).toEqual(['reLaunch /package-login/pages/login/index'])
  })

  it('ends although the login page is open already', async () => {
    signInAs(FATHER)
    host.pages = [{ route: 'package-login/pages/login/index' }]
    await useUserStore().logout()
    expect([stored(), host.navigations]).toEqual([{}, []])
  })
})
