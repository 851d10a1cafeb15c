/*
 * Runs the push service against the demo phone, whose `pushState` notes what the plug-in was told,
 * and against a host that notes navigations and modals. The tests follow the service's course:
 * set-up, sign-in with its alias and permission prompt, then taps. A tap opens its page at once
 * only if a page exists and the signed-in user is the one noted in `push-user`. Otherwise its
 * address waits in storage until a tab calls `openPendingPushPage`.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { getPushPlugin } from '#phone/push'
import { permissionLog, setPermission } from '~demo/phone/permissions'
import { packWithout } from '~demo/phone/plugin'
import { setSystem } from '~demo/phone/profile'
import { areNotificationsEnabled, push, pushState, sendPushEvent, setNotificationsEnabled } from '~demo/phone/push'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { initPush, openPendingPushPage, promptNotificationPermission, registerPushAlias, setPushBadge } from '.'

/**
 * An object as it stands in a built address: JSON first, then percent-encoded.
 */
const json = (value: unknown) => encodeURIComponent(JSON.stringify(value))

/**
 * Only the named operation throws; the rest of the plug-in keeps working, so a test can see what
 * still runs after the failure.
 */
function breakPlugin(operation: 'setUpAndroid' | 'setUpIOS' | 'setAlias' | 'openNotificationSettings') {
  vi.spyOn(getPushPlugin()!, operation).mockImplementation(() => {
    throw new Error('native failure')
  })
}

describe('set-up', () => {
  // With a user signed in, `initPush` notes him as `push-user` and starts the service at once; for
  // a guest it would wait.
  beforeEach(() => signInAs(FATHER))

  // The brand is put in lower case before the look-up, so HUAWEI finds its channel, and realme
  // shares that of oppo. Samsung has no entry: it goes without a maker's plug-in but still gets
  // smart push. iOS returns before any of these steps.
  it.each([
    ['android', 'realme', { setUpWith: 'android', makerPlugin: 'oppo', channel: 'oppo', smartPush: true, launcherBadgeReset: false }],
    ['android', 'HUAWEI', { makerPlugin: 'huawei', channel: 'huawei', launcherBadgeReset: true }],
    ['android', 'samsung', { setUpWith: 'android', makerPlugin: '', channel: '', smartPush: true }],
    ['ios', 'apple', { setUpWith: 'ios-key', channel: '', smartPush: false }],
  ] as const)('on %s by %s', (system, brand, expected) => {
    vi.stubEnv('VITE_PUSH_IOS_APP_KEY', 'ios-key')
    setSystem(system, { brand })
    initPush()
    expect(pushState).toMatchObject(expected)
  })

  it('goes on when the plug-in fails', () => {
    // `setUpAndroid` throws inside an `attempt` of its own, so `setSmartPush` after it still runs.
    // On iOS the failure goes up to the `attempt` in `startService`.
    breakPlugin('setUpAndroid')
    breakPlugin('setAlias')
    initPush()
    registerPushAlias(9)
    expect(pushState.smartPush).toBe(true)

    setSystem('ios')
    breakPlugin('setUpIOS')
    expect(initPush).not.toThrow()
  })

  it('does nothing, and asks nothing, where there is no plug-in', () => {
    setNotificationsEnabled(false)
    packWithout('JPush')
    initPush()
    registerPushAlias(8)
    setPushBadge(3)
    // Without a plug-in the prompt returns before its first await, so the modals can be checked at
    // once.
    expect(host.modals).toEqual([])
  })
})

describe('at sign-in', () => {
  // With no `push-user` noted, `initPush` does nothing. The first alias finds no former owner
  // either, so `changeOwner` both clears the list and starts the service.
  it('starts the service, which a guest has not agreed to, and clears what the phone may show of someone else', () => {
    initPush()
    expect([pushState.setUpWith, pushState.clearings]).toEqual(['', 0])
    registerPushAlias(7)
    expect([pushState.setUpWith, pushState.clearings]).toEqual(['android', 1])
  })

  // An undefined id leaves `lastAlias` alone, so of the four calls only the first 1 and the 2
  // reach the plug-in.
  it('registers an alias only when the user has changed', () => {
    for (const id of [1, 1, undefined, 2])
      registerPushAlias(id)
    expect(pushState.aliases).toEqual(['user_release_1', 'user_release_2'])
  })

  // Level 32 is below 33, so the system dialog is skipped and the modal follows. As
  // `openNotificationSettings` is broken, the settings are reached by address. The third call
  // finds notifications allowed and shows nothing: three calls, two modals.
  it('sends a user of an older Android to the settings every time, until he allows notifications', async () => {
    setSystem('android', { androidSdkLevel: 32 })
    setNotificationsEnabled(false)
    host.confirmsModals = false
    registerPushAlias(3)
    host.confirmsModals = true
    breakPlugin('openNotificationSettings')
    registerPushAlias(3)
    await vi.waitUntil(areNotificationsEnabled)
    registerPushAlias(3)
    expect(host.modals.map(modal => modal.title)).toEqual(['通知权限未开启', '通知权限未开启'])
  })

  // A plain refusal comes back in `deniedPresent`, which counts as dealt with and shows no modal.
  // A refusal for good leaves that list empty and notifications off, so the modal must lead to the
  // settings.
  it.each([
    ['unasked', true, 0],
    ['denied', false, 0],
    ['deniedAlways', false, 1],
  ] as const)('has Android 13 ask, and leads to the settings only when it asks no more: %s', async (decision, isEnabled, modals) => {
    host.confirmsModals = false
    setPermission('notifications', decision)
    registerPushAlias(3)
    await vi.waitUntil(() => permissionLog().androidRequests.length)
    // Lets the steps that follow the system's answer finish; otherwise a count of 0 modals might
    // only mean that it was taken too early.
    await new Promise(resolve => setTimeout(resolve))
    expect([permissionLog().androidRequests, areNotificationsEnabled(), host.modals.length]).toEqual([['android.permission.POST_NOTIFICATIONS'], isEnabled, modals])
  })

  it('does not ask on iOS', () => {
    setSystem('ios')
    setNotificationsEnabled(false)
    promptNotificationPermission()
    expect(host.modals).toEqual([])
  })
})

// Both systems must give the same address, though the fields of a message come from the event
// itself on iOS and from its extras on Android.
describe.each(['android', 'ios'] as const)('a tap on %s', (system) => {
  beforeEach(() => {
    setSystem(system)
    signInAs(FATHER)
    host.pages = [{ route: 'pages/home/index' }]
    initPush()
  })

  // The first type is text, and the first tongue order is JSON text of JSON text. The `&` within
  // its number must come out as %26, or it would add a second `active` to the address.
  it.each([
    [{ type: '2' }, '/package-health-self/pages/report/day-new?deviceType=&userId=1001'],
    [{ type: 3, tongueOrder: JSON.stringify('{"orderNo":"T1&active=x"}') }, '/health/pages/tongueDetailInfo/tongueDetailInfo?orderNo=T1%26active%3Dx&active=inquiry'],
    [{ type: 4, tumorOrder: { orderNo: 'C7' } }, `/setting/pages/aiCancerReport/aiCancerReport?orderBean=${json({ orderNo: 'C7' })}&active=inquiry`],
    [{ type: 5, title: '提醒', body: '血氧 95%' }, `/chat/pages/systemMsgDetail/systemMsgDetail?bean=${json({ notifyTitle: '提醒', notifyContent: '血氧 95%' })}`],
    [{ type: 11, id: 7 }, '/package-health-self/pages/healthProgramDetail/healthProgramDetail?id=7'],
    [{ type: 13, data: 'not JSON' }, `/setting/pages/recordsDetail/recordsDetail?bean=${json({})}&dataType=15`],
    [{ type: 18, idCard: '33X' }, '/setting/pages/equityTopUp/equityTopUpPage?idCard=33X'],
    [{ type: 19, answerId: 4 }, '/program/pages/healthAssessment/healthAssessmentPage?answerId=4&status=1'],
  ])('opens the page of %j', (message, address) => {
    push(message)
    expect(host.navigations).toEqual([`navigateTo ${address}`])
    expect(storage.get('jpushUrl')).toBeUndefined()
  })

  it('hands the detail page the view of a pushed record', () => {
    push({ type: 14, data: JSON.stringify({ dataType: 14, orgName: '市一医院' }) })
    const query = new URLSearchParams(host.navigations[0].split('?')[1])
    expect(query.get('dataType')).toBe('14')
    expect(JSON.parse(query.get('bean')!).timeDesc).toBe('就诊机构：市一医院')
  })

  // Types 0 and 7 have no builder, and the next four messages lack a required field. The last
  // record makes its builder throw.
  it('opens nothing for a message that is unknown, incomplete or broken', () => {
    for (const message of [{}, { type: 7 }, { type: 3, tongueOrder: '{"orderNo":""}' }, { type: 4 }, { type: 11 }, { type: 13 }, { type: 15, data: { dataType: 15, checkList: 'x' } }])
      push(message)
    sendPushEvent({ eventName: 'onClickMessage', eventData: '{broken' })
    // Type 12 needs no further field, so only the event's name keeps this one from opening a page.
    sendPushEvent({ eventName: 'onRegister', eventData: { type: 12 } })
    expect(host.navigations).toEqual([])
  })
})

// No page is open here, so the address is looked for in storage and not among the navigations.
it('reads the text of an iOS notification that has no title', () => {
  setSystem('ios')
  initPush()
  sendPushEvent({ eventName: 'onClickMessage', eventData: { type: 5, aps: { alert: '该吃药了' } } })
  expect(storage.get('jpushUrl')).toContain(json({ notifyTitle: '', notifyContent: '该吃药了' }))
})

it.each([[12, 'applyFamilyRecord'], [1, 'day-new'], [6, 'systemMsgDetail']])('a tap on type %i that starts the app waits for a tab, and opens once', (type, page) => {
  vi.useFakeTimers()
  signInAs(FATHER)
  initPush()
  setPushBadge(4)
  push({ type })
  expect(host.navigations).toEqual([])

  // The first call takes the address out of storage and opens it 100 ms later. The second comes
  // within that delay, the third after it, and neither may open the page again.
  openPendingPushPage()
  openPendingPushPage()
  vi.advanceTimersByTime(100)
  openPendingPushPage()
  vi.runAllTimers()

  expect(host.navigations).toEqual([expect.stringContaining(page)])
  expect(pushState.badge).toBe(0)
})

// When the father comes back, his waiting address opens and nothing is cleared. When the mother
// signs in, `changeOwner` drops the address and clears the phone's list once.
it.each([[FATHER, 1, 0], [MOTHER, 0, 1]])('a notification for someone who has signed out opens for him alone, here for %i', (nextUser, opened, clearings) => {
  vi.useFakeTimers()
  signInAs(FATHER)
  host.pages = [{ route: 'pages/home/index' }]
  initPush()
  // Ends the session but leaves `push-user`, by which the father is later known as the owner.
  appCache.clear()
  push({ type: 14, data: { dataType: 14, orgName: '市一医院' } })
  openPendingPushPage()
  vi.runAllTimers()
  expect(host.navigations).toEqual([])

  signInAs(nextUser)
  registerPushAlias(nextUser)
  openPendingPushPage()
  vi.runAllTimers()
  expect([host.navigations.length, storage.get('jpushUrl'), pushState.clearings]).toEqual([opened, undefined, clearings])
})
