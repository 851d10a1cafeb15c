/*
 * Runs the start page against the demo server and checks where it leads: on with a session, in
 * through a link, to the login page with an invitation, or home. Most tests go through `skip`,
 * which ends the countdown early and returns the recorded navigations. `answerWith` replaces
 * single answers and leaves the others to the demo server.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { setAuthExpiredHandler } from '@/api/authExpired'
import { handleAuthExpired } from '@/services/authExpired'
import { useUserStore } from '@/store/modules/user'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { BUTLER_ID, DAUGHTER, FATHER, loginAnswerOf, personById } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useStart } from './useStart'

const HOME = 'switchTab /pages/home/index'
const HEALTH = 'switchTab /pages/health/index'
const ONE_CARD = 'setting/pages/onlineConsultationMain/onlineConsultationMain'
const HEALTH_CARD = 'info/pages/healthServicePackage/healthServicePackage'

afterEach(() => void vi.restoreAllMocks())

function linkOf(personId: number) {
  const { authorization: token, authId } = loginAnswerOf(personById(personId))
  return { token, authId }
}

function answerWith(answers: Record<string, unknown>) {
  // The first key contained in the address decides. Undefined lets the request through, so the
  // sign-in itself still works.
  host.intercept = ({ url }) => {
    const path = Object.keys(answers).find(path => url.includes(path))
    return path ? envelope({ data: answers[path] }) : undefined
  }
}

async function skip(query?: Record<string, string>) {
  const page = mountPage(useStart, query)
  // Skips twice at once, so the tests that use this also check that the page leads on a single
  // time.
  await Promise.all([page.state.skip(), page.state.skip()])
  page.unload()
  // The list grows within a test: a second call returns the navigations of the first as well.
  return host.navigations
}

it('counts five seconds while it shows, and leads on once', async () => {
  vi.useFakeTimers()
  const page = mountPage(useStart)
  vi.advanceTimersByTime(4000)
  page.hide()
  vi.advanceTimersByTime(9000)
  expect(page.state.countdown.value).toBe(1)
  page.show()
  // The countdown stood at 1 when the page was hidden. No navigation after another 4999 ms shows
  // that it starts again from five.
  vi.advanceTimersByTime(4999)
  expect(host.navigations).toEqual([])
  await vi.advanceTimersByTimeAsync(9000)
  expect(page.state.countdown.value).toBe(0)
  expect(host.navigations).toEqual([HOME])
})

// An own picture is shown without the words. Without one, the words appear on a default picture,
// and an empty answer gives another default without words.
it.each([
  [{ adImgUrl: 'ad.png', logUrl: 'logo.png', welcomeWords: '您好' }, { background: 'ad.png' }],
  [{ welcomeWords: '您好' }, { background: expect.stringContaining('bg_start_default.png'), words: '您好' }],
  [null, { background: expect.stringContaining('bg_start.png') }],
])('welcomes with %o', async (info, shown) => {
  signInAs(FATHER)
  answerWith({ [`welcome/${FATHER}`]: info })
  const page = mountPage(useStart)
  await vi.waitFor(() => expect(page.state.welcome.value).toEqual(shown))
  page.unload()
})

// Home needs both signs of missing health data, a watchType of -1 and no sign records. The father
// fails the first, and the daughter with one record fails the second.
it.each([[FATHER, 0, HEALTH], [DAUGHTER, 0, HOME], [DAUGHTER, 1, HEALTH]])('continues the session of %i with %i sign records: %s', async (person, signRecodeCount, target) => {
  signInAs(person)
  useUserStore().signRecodeCount = signRecodeCount
  expect(await skip()).toEqual([target])
})

it('goes home when the switches can\'t be loaded', async () => {
  signInAs(FATHER)
  host.intercept = () => envelope({ code: 500 })
  expect(await skip()).toEqual([HOME])
})

// The card pages depend on the answers: with no service found the product page itself opens, with
// its query kept, and a service without an address falls back to home.
it.each([
  ['', {}, HOME],
  ['pages/service/service', {}, 'switchTab /pages/find/index'],
  ['shop/pages/goodsDetail/goodsDetail?id=3', {}, 'redirectTo /shop/pages/goodsDetail/goodsDetail?id=3'],
  [`${ONE_CARD}?from=sms`, {}, `redirectTo /${ONE_CARD}?from=sms`],
  [ONE_CARD, { checkService: {}, getService: { url: 'https://a.example/?b=1' } }, `redirectTo /package-other/pages/h5/h5?link=https%3A%2F%2Fa.example%2F%3Fb%3D1&title=${encodeURIComponent('三甲一卡通')}`],
  [ONE_CARD, { checkService: {} }, HOME],
  [HEALTH_CARD, {}, `redirectTo /${HEALTH_CARD}`],
  [HEALTH_CARD, { getServiceCard: {} }, 'redirectTo /info/pages/healthServiceing/healthServiceing'],
])('signs in by link and jumps to "%s" given %o', async (jumpUrl, answers, target) => {
  answerWith(answers)
  expect(await skip({ ...linkOf(FATHER), jumpUrl })).toEqual([target])
  // The two ids differ: butler-id is taken from the answer to the link, user-id from the session
  // it starts.
  expect([storage.get('user-id'), storage.get('butler-id')]).toEqual([FATHER, BUTLER_ID])
})

it('goes home when the page of a link does not exist', async () => {
  signInAs(FATHER)
  // Fails as the platform does for an unknown page, which has to end on the home tab.
  const reLaunch = vi.spyOn(uni, 'reLaunch').mockImplementation(options => options.fail?.({}) as never)
  expect(await skip({ jumpUrl: 'gone/page' })).toEqual([HOME])
  expect(reLaunch.mock.calls[0][0].url).toBe('/gone/page')
})

it.each([
  ['another user leaves only what a sign-out spares', DAUGHTER, []],
  ['the same user leaves everything', FATHER, ['auth-id', 'health-info', 'user-info', 'openID']],
])('a link of %s', async (_, person, kept) => {
  const spared = ['pairedDevices', `unsent-watch-uploads__${FATHER}`]
  signInAs(FATHER)
  appCache.set('health-info', { healthLevel: 1, star: 5 })
  // openID has no user in its key, so it is expected without the suffix below.
  for (const key of [...spared, 'openID'])
    uni.setStorageSync(key, 'of the father')

  await skip(linkOf(person))
  // Collects what is still the father's, by the suffix of the key or by the value written above.
  const left = [...host.storage].filter(([key, value]) => key.endsWith(`__${FATHER}`) || value.includes('of the father')).map(([key]) => key)
  expect(left.sort()).toEqual([...spared, ...kept.map(key => key === 'openID' ? key : `${key}__${FATHER}`)].sort())
  // The order of the properties in linkOf, token before authId, has to match this list.
  expect([storage.get('token'), appCache.get('auth-id')]).toEqual(Object.values(linkOf(person)))
})

it('asks before a link takes the place of another user, who may stay', async () => {
  signInAs(FATHER)
  host.confirmsModals = false
  // Declining continues the session and drops the jump target, which was meant for the other user.
  expect(await skip({ ...linkOf(DAUGHTER), jumpUrl: 'pages/mine/index' })).toEqual([HEALTH])
  expect(host.modals.map(({ content }) => content)).toEqual(['您已登录陈建国。打开此链接将退出，并登录陈晓雯，是否继续？'])
  expect([storage.get('user-id'), useUserStore().userInfo.name]).toEqual([FATHER, '陈建国'])

  host.confirmsModals = true
  // Accepted this time: the open pages are replaced by home before the tab is switched.
  await skip(linkOf(DAUGHTER))
  // The former user's pages go with him.
  expect(await skip(linkOf(DAUGHTER))).toEqual([HEALTH, 'reLaunch /pages/home/index', HOME, HOME])
  // The third link is for the user who is now signed in, so it asks nothing and adds only one
  // switch to home.
  expect([host.modals.length, storage.get('user-id')]).toEqual([2, DAUGHTER])
})

it.each([
  ['is refused', envelope({ code: 401, msg: '登录链接已失效' }), '登录链接已失效'],
  ['gets no answer', { errMsg: 'request:fail abort' }, '网络异常，请检查您的网络连接'],
])('keeps the session when a link %s, and says why', async (_, answer, reason) => {
  // With the real handler in place, a 401 for the link could end the session; the test shows that
  // it does not.
  setAuthExpiredHandler(handleAuthExpired)
  // Only the lookup of the link fails, so the session can still load its switches and go on.
  host.intercept = ({ url }) => url.includes('getUserInfoByToken') ? answer : undefined
  signInAs(FATHER)
  expect(await skip({ token: 'stale', authId: 'stale', jumpUrl: 'pages/mine/index' })).toEqual([HEALTH])
  expect([storage.get('user-id'), ...host.modals.map(({ content }) => content)]).toEqual([FATHER, `未能通过链接登录：${reason}`])
})

// A guest has no session to fall back on, so the login page opens, not home.
it('leads a guest whose link is refused to the login page', async () => {
  expect(await skip({ token: 'stale', authId: 'stale' })).toEqual(['reLaunch /package-login/pages/login/index'])
})

// The form type arrives as text and leaves as the number 2; the missing inviteType becomes '1'.
it('hands a guest\'s invitation to the login page', async () => {
  expect(await skip({ sharePhone: '13800000002', formType: '2' }))
    .toEqual(['reLaunch /package-login/pages/login/index?type=2&invitePhone=13800000002&sharePhone=13800000002&inviteType=1'])
})
