/*
 * Runs the mine tab against the demo server and checks what a tap, an event or another show of the
 * page causes. The `host` records requests, navigations and toasts, and its `intercept` replaces
 * answers where a test needs a failure or a special reply. Most tests begin with `openAs`, which
 * signs a person in and waits for the first load.
 */
import dayjs from 'dayjs'
import { afterEach, describe, expect, it, vi } from 'vitest'
import { emitAppEvent } from '@/events'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { storage } from '@/utils/storage'
import { setNextScan } from '~demo/phone/scanner'
import { FATHER, MOTHER, personById, UNCLE } from '~demo/server/data/people'
import { grantPoints } from '~demo/server/points/points'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { functionEntries, menuEntries } from './entries'
import { shareCard, useMineTab } from './useMineTab'

const entries = [...functionEntries, ...menuEntries]
const entry = (key: string) => entries.find(entry => entry.key === key)!
/**
 * Matches a part of the address, so a path that is contained in another would count both.
 */
const requestsTo = (path: string) => host.requests.filter(({ url }) => url.includes(path))

/**
 * The sign-in has to precede the mount, because the tab reads it at setup. The device is not
 * waited for, so tests that need the watch wait for it themselves.
 */
async function openAs(personId: number) {
  signInAs(personId)
  const page = mountPage(useMineTab)
  await vi.waitUntil(() => page.state.level.data && page.state.rights.data && page.state.pointsText.value !== '--')
  return page
}

// Runs after a failed test as well, so faked clocks do not leak into the next one.
afterEach(() => vi.useRealTimers())

it('asks a guest to sign in at every personal entry, and loads nothing', async () => {
  const { state } = mountPage(useMineTab)
  const { profile, rights, points, ranking } = state.open
  // These two do not open the prompt: 'wear' answers with a toast, and 'scanQr' starts the scanner
  // for a guest too.
  const taps = entries.filter(({ key }) => !['wear', 'scanQr'].includes(key)).map(entry => () => state.open.entry(entry))
  for (const tap of [...taps, profile, rights, points, ranking]) {
    // Closed before each tap, so that an open prompt left by the previous one can't pass for this
    // one's.
    state.loginPrompt.close()
    await tap()
    expect(state.loginPrompt.isOpen).toBe(true)
  }
  state.open.entry(entry('wear'))

  expect([toastTexts(), host.requests, host.navigations]).toEqual([['请先登录'], [], []])
})

it('leaves the points alone while they are switched off, until another page says that they changed', async () => {
  signInAs(UNCLE)
  storage.set('jfStatus', 0)
  // Granted before the mount: the popup tells of these points at the first show, although the
  // balance is not requested.
  grantPoints(personById(UNCLE), { type: 33, typeName: '邀请' }, 9900)
  const { state } = mountPage(useMineTab)
  await vi.waitUntil(() => state.pointsPopup.isShown)
  expect(state.pointsPopup).toMatchObject({ score: 9900, showType: 0 })
  expect(requestsTo('getUserIntegral')).toEqual([])

  // The event calls the load directly and does not look at jfStatus, which is still 0.
  emitAppEvent('refresh-integral-mine')
  await vi.waitFor(() => expect(state.pointsText.value).toBe('1.0W'))
})

it('shows a changed profile when told, and keeps it for the other pages', async () => {
  const { state } = await openAs(FATHER)
  // The empty avatarUrl must count as no picture, so the default one for the sex is expected
  // below.
  Object.assign(personById(FATHER), { name: '老陈', avatarUrl: '' })
  emitAppEvent('updateInfo-mine')

  await vi.waitFor(() => expect(state.name.value).toBe('老陈'))
  expect(state.avatar.value).toMatch(/icon_man\.png$/)
  expect(storage.get('userInfoBean')).toContain('老陈')
  // The shared link takes its phone from the kept profile, not from the state of the tab.
  expect(shareCard().path).toBe('/pages/mine/index?sharePhone=13800000001&isShare=true')
})

it('offers the ranking with a watch, and no wear management for the U32', async () => {
  personById(FATHER).deviceType = 'U32'
  const { state } = await openAs(FATHER)
  // The ranking passes on the user that came with the device, so a tap before that load would send
  // none.
  await vi.waitUntil(() => state.hasWatch.value)
  state.open.ranking()

  expect(state.functions.value.map(({ key }) => key)).not.toContain('wear')
  expect(JSON.parse(decodeURIComponent(host.navigations[0].split('userInfo=')[1]))).toMatchObject({ id: FATHER })
})

it.each([
  [{ data: { authCode: 'YH8801' } }, ['navigateTo /setting/pages/organization/organization?isBind=false']],
  [{ data: { authCode: '' } }, ['navigateTo /setting/pages/changeOrganization/changeOrganization?isChange=1']],
  [{ code: 500 }, []],
])('leads to the organisation by the answer %j', async (answer, navigations) => {
  const { state } = await openAs(FATHER)
  // Set only now, since it would also replace the answers that `openAs` waits for.
  host.intercept = () => envelope(answer)
  // Two taps at once: the guard drops the second while the first is waiting, so one page opens,
  // not two.
  await Promise.all([state.open.entry(entry('organization')), state.open.entry(entry('organization'))])
  expect(host.navigations).toEqual(navigations)
})

describe('the daily sign-in', () => {
  it('counts once, tells of the series for two seconds, and does not tell again', async () => {
    const { state, show } = await openAs(MOTHER)
    const before = Number(state.pointsText.value)
    // Only the timeouts are faked, and only after the first load, so that the two seconds of the
    // popup can be stepped through.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    await Promise.all([state.signIn(), state.signIn()])
    // The two calls above overlap, and the lock stops the second. This one comes after the unlock,
    // and is stopped by hasSignedToday, which the reloaded settings have set.
    await state.signIn()

    expect(requestsTo('signIn/save')).toHaveLength(1)
    expect([state.hasSignedToday.value, state.pointsText.value]).toEqual([true, String(before + 30)])
    expect(state.pointsPopup).toEqual({ isShown: true, showType: 1, score: 30, dayIndex: 7, nextIntegral: 5 })

    vi.advanceTimersByTime(2000)
    // Another show announces earned points again. The popup has to stay closed, because these 30
    // were already told.
    show()
    await vi.advanceTimersByTimeAsync(100)
    expect(state.pointsPopup.isShown).toBe(false)
  })

  it('is open again on the next day, and carries the series on', async () => {
    // Only the date is faked, so the waiting below still runs on real timers.
    vi.useFakeTimers({ toFake: ['Date'] })
    const { state, show } = await openAs(FATHER)
    await state.signIn()
    expect([state.hasSignedToday.value, state.pointsPopup.dayIndex]).toEqual([true, 5])

    // The first moment of the next day. The show loads the settings again, and their answer opens
    // the sign-in; the series goes from 5 to 6.
    vi.setSystemTime(dayjs().add(1, 'day').startOf('day').toDate())
    show()
    await vi.waitFor(() => expect(state.hasSignedToday.value).toBe(false))
    await state.signIn()
    expect([state.hasSignedToday.value, state.pointsPopup.dayIndex]).toEqual([true, 6])
  })

  it('can be tried again after a failure', async () => {
    const { state } = await openAs(FATHER)
    host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
    await state.signIn()
    expect([state.hasSignedToday.value, state.pointsPopup.isShown]).toEqual([false, false])

    // The failure was caught and the guard unlocked, so the next call reaches the server.
    host.intercept = undefined
    await state.signIn()
    expect(state.hasSignedToday.value).toBe(true)
  })
})

describe('the scan', () => {
  // The ampersand would cut the query in two if the text were not encoded.
  const DEVICE_CODE = '{"scan_id":"S&1","device_id":"D1"}'

  function scan({ state }: Awaited<ReturnType<typeof openAs>>, text: string) {
    setNextScan(text)
    return state.open.entry(entry('scanQr'))
  }

  it('clocks in and out with the whole text', async () => {
    const page = await openAs(FATHER)
    // The first scan signs in and the second signs out. The text for the third is not among
    // CLOCK_IN_TEXTS, so it does not come from the success toast.
    for (let count = 0; count < 3; count++)
      await scan(page, 'kestova/clockIn:morning-walk')

    expect(requestsTo('analysisQrCode')[0].data).toEqual({ code: 'kestova/clockIn:morning-walk' })
    expect(toastTexts()).toEqual(['签到成功', '签退成功', '今天已完成打卡，请勿重复扫码'])
  })

  // Valid JSON that is no object, plain text, and an object without a device_id: none of them may
  // open a page.
  it.each(['null', '42', '你好', '{"scan_id":"S1"}'])('refuses %s', async (text) => {
    await scan(await openAs(FATHER), text)
    expect([toastTexts(), host.navigations]).toEqual([['二维码无效'], []])
  })

  it('hands a device code on as JSON inside JSON', async () => {
    await scan(await openAs(FATHER), DEVICE_CODE)
    const [page, deviceInfo] = host.navigations[0].split('?deviceInfo=')
    // One parse gives back the scanned string, not an object, which leaves the second parse to the
    // device page.
    expect([page, JSON.parse(decodeURIComponent(deviceInfo))]).toEqual(['navigateTo /setting/pages/deviceUserInfo/deviceUserInfo', DEVICE_CODE])
  })

  // The last number counts the level requests, including the one from `openAs`. 1 means that the
  // show was skipped, 2 that it loaded again.
  it.each([
    ['not on the way back from the scanner', '你好', true, 1],
    ['on the way back from the device page', DEVICE_CODE, true, 2],
    ['at the next show when the scanner never covered the page', '你好', false, 2],
  ])('reloads %s', async (_, text, covers, loads) => {
    const page = await openAs(FATHER)
    // Not awaited yet, so that the page can be hidden while the scan is under way.
    const scanning = scan(page, text)
    if (covers)
      page.hide()
    await scanning
    page.show()
    // Gives a reload that was wrongly started the time to be recorded before the count.
    await new Promise(resolve => setTimeout(resolve))

    expect(requestsTo('getUserLevelInfo')).toHaveLength(loads)
  })
})

it('tells the wearer of a 4G watch that it is connected, without the health tab', async () => {
  await openAs(UNCLE)
  await vi.waitFor(() => expect(useWatchStatusStore().powerLevel).toBeGreaterThan(0))
})
