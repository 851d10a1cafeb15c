/*
 * Runs the home tab as a mounted page and checks it through what `host` records: requests,
 * navigations, toasts and modals. The first tests cover what guests and users see, what is kept
 * over a reload or a restart, and how the user's switches act. The `taps` group then follows tools
 * and banners to where they lead. Tests that need a session sign in before the tab is mounted,
 * because loading starts with its first show.
 */
import type { AppMenuItem, HomeBanner } from '@/domain/home/home'
import { describe, expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { envConfig } from '@/utils/envConfig'
import { storage } from '@/utils/storage'
import * as phone from '#phone/miniProgram'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { toolChoices } from '~demo/server/home/homeMenu'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useHome } from './useHome'

const tool = (fields: Partial<AppMenuItem>) => ({ id: 1, name: '', imgUrl: '', isDef: 1, type: 0, ...fields })
const banner = (fields: Partial<HomeBanner>) => ({ id: 1, imgUrl: '', title: '减盐', bannerType: 0, ...fields })
/**
 * A timer fires after the promise callbacks already queued, so answers that have arrived are
 * handled by then.
 */
const answers = () => new Promise(resolve => setTimeout(resolve))
const requestsTo = (path: string) => host.requests.filter(request => request.url.includes(path))

function answerWith(bodies: Record<string, Parameters<typeof envelope>[0]>) {
  // The first entry whose key occurs in the URL gives the answer; for other requests the result is
  // undefined.
  host.intercept = ({ url }) => Object.entries(bodies).filter(([path]) => url.includes(path)).map(([, body]) => envelope(body))[0]
}

async function openHome(personId?: number, query?: Record<string, string>) {
  if (personId)
    signInAs(personId)
  const page = mountPage(useHome, query)
  // Menu and banners load for guests too, so this wait works with and without a session. The extra
  // turn below lets the other blocks catch up.
  await vi.waitUntil(() => page.state.menuStatus.value === 'loaded' && page.state.banners.value.length)
  await answers()
  return { ...page, home: page.state }
}

it('shows a guest three tools, and asks him to sign in for whatever needs an account', async () => {
  const { home } = await openHome(undefined, { isShare: 'true', sharePhone: '13800000002' })
  home.refresh()
  // One request for the menu and one for the banners: the personal blocks are skipped for a guest,
  // and so is the whole `refresh`.
  expect(host.requests).toHaveLength(2)
  expect(home.menu.value.tools.map(tool => tool.type)).toEqual([3, 14, 9])
  expect(home.tiles.value).toHaveLength(3)

  for (const tap of [() => home.tapTool(home.menu.value.tools[0]), () => home.tapBanner(banner({ bannerType: 6 })), () => home.openTile(home.tiles.value[0]), home.askAiButler]) {
    // Closed before each tap, so that an open prompt can only come from the tap being checked.
    home.loginPrompt.close()
    await tap()
    expect(home.loginPrompt).toMatchObject({ isOpen: true, isShare: true, sharePhone: '13800000002' })
  }
  expect(host.navigations).toEqual([])

  // `needsAccount` does not hold for type 7, so this banner opens for a guest. The tile below
  // opens only after the sign-in, and carries the id of the user who has just signed in.
  await home.tapBanner(banner({ bannerType: 7, pageId: 4 }))
  signInAs(FATHER)
  home.openTile(home.tiles.value[2])
  expect(host.navigations).toEqual(['navigateTo /shop/pages/secondPage/secondPage?pageId=4', `navigateTo /setting/pages/butlerSolution/butlerSolution?userId=${FATHER}`])
})

it('loads once per show, and keeps what it shows when an answer is empty or refused', async () => {
  // Nine tools are chosen, but the menu is expected to show the first eight, in the chosen order.
  toolChoices.push({ personId: FATHER, toolIds: [11, 10, 9, 8, 7, 6, 5, 4, 3] })
  const { home, show } = await openHome(FATHER)
  const shown = () => [home.butler.data, home.menu.value, home.services.data, home.banners.value]
  const before = shown()
  expect(home.menu.value.tools.map(tool => tool.id)).toEqual([11, 10, 9, 8, 7, 6, 5, 4])
  expect(home.butler.data).toBeDefined()
  expect(requestsTo('getAppMenuListV2')).toHaveLength(1)

  // An empty list has no first entry, so menu and butler become undefined. `useBlock` then puts
  // the last answer in its place, as it does for the null of the services.
  answerWith({ getAppMenuListV2: { data: [] }, steward: { data: [] }, pushList: { data: null }, listNew: { code: 500 } })
  show()
  await answers()
  expect(shown()).toEqual(before)
})

it('opens at the next start as it was, without waiting for an answer, until the back end says otherwise', async () => {
  const first = await openHome(FATHER)
  // Taken as text, so that later changes to the first page's objects cannot alter what is
  // compared.
  const shown = ({ butler, menu, services, banners }: typeof first.home) => JSON.stringify([butler.data, menu.value, services.data, banners.value])
  const lastShown = shown(first.home)
  first.unload()

  answerWith({ steward: { data: [] }, pushList: { data: null } })
  // Nothing is awaited before the comparison, so what the second page shows can only come from the
  // cache.
  const { state: second } = mountPage(useHome)
  expect(shown(second)).toBe(lastShown)
  await answers()
  // The block falls back to its initial value here, not to the cached one: the cache fills only
  // what is shown, while the last answer of a new page starts as `initial`.
  expect([second.butler.data, second.services.data]).toEqual([undefined, []])
  // The empty answer has also removed the cache entry, so a third start has no butler to show.
  expect(mountPage(useHome).state.butler.data).toBeUndefined()
})

it('follows the user\'s switches, and asks for no questions while the AI butler is off', async () => {
  personById(FATHER).switches = { aiButler: 0, assessmentReport: 0 }
  signInAs(FATHER)
  // The stored switch is on while the server's is off: the tab starts with the AI butler and loses
  // it when the settings arrive.
  storage.set('aiButler', 1)
  const { home, show } = await openHome()
  await vi.waitUntil(() => !home.hasAiButler.value)
  expect(home.tiles.value.map(tile => tile.title)).toEqual(['体重管理', '健康方案'])
  show()
  await answers()
  // This is the request of the first show; by the second the switch is off.
  expect(requestsTo('getQuickQuestion')).toHaveLength(1)
})

it('asks for the questions, once, when the AI switch comes after the tab has opened', async () => {
  signInAs(FATHER)
  // With no stored switch the first load leaves the questions out. The settings loaded for the
  // tiles bring the switch, and its change from off to on asks for them.
  storage.remove('aiButler')
  answerWith({ getQuickQuestion: { data: ['怎么减盐？'] } })
  const { home } = await openHome()
  expect(home.questions.value).toEqual(['怎么减盐？'])
  expect(requestsTo('getQuickQuestion')).toHaveLength(1)
})

it('opens the invitation popup anew for every reward', async () => {
  const { home, show } = await openHome(MOTHER)
  await vi.waitUntil(() => home.invitePoints.score === 300)
  const changes: boolean[] = []
  // The end state would look the same for a popup that had merely stayed open, so the changes are
  // recorded. Without the `nextTick` in `loadInvitePoints`, false and true would fall into one
  // update and this watcher would see neither.
  watch(() => home.invitePoints.isShown, isShown => changes.push(isShown))
  answerWith({ getInvitePopupInfo: { data: { obtainIntegral: 50, list: [{}] } } })
  show()
  await vi.waitFor(() => expect(changes).toEqual([false, true]))
})

describe('taps', () => {
  // The link is encoded as a whole, so its own `&` and `=` stay inside the one `link` parameter.
  const webPage = (link: string) => `/package-other/pages/h5/h5?link=${encodeURIComponent(link)}`
  const opened = () => host.navigations.map(navigation => navigation.replace('navigateTo ', ''))

  // A row without a target expects no navigation: an empty address, a custom tool that is not a
  // link, and a built-in tool whose type has no handler.
  it.each<[Partial<AppMenuItem>, string?]>([
    [{ type: 8 }, `/setting/pages/newHealthyRightsAndInterests/newHealthyRightsAndInterestsPage?userId=${FATHER}&isMine=true`],
    [{ type: 11 }, '/program/pages/volunteerRegistrationList/volunteerRegistrationListPage'],
    [{ type: 7 }, encodeURIComponent(`/appAuth/menuCallBack?token=demo-body-token-${FATHER}&mobile=13800000001&third_uid=K${FATHER}`)],
    [{ isDef: 0, type: 6, linkType: 1, linkAddress: 'https://a.example/?b=1&c=2' }, webPage('https://a.example/?b=1&c=2')],
    [{ isDef: 0, type: 6, linkType: 3, linkAddress: 'shop/a?b=1' }, '/shop/a?b=1'],
    [{ isDef: 0, type: 6, linkType: 3, linkAddress: '' }],
    [{ isDef: 0, type: 1 }],
    [{ type: 6, linkType: 1 }],
  ])('tool %j leads to %s, once however quickly it is tapped', async (fields, target) => {
    const { home } = await openHome(FATHER)
    // Both taps start before either has ended, so the second one meets the locked guard.
    await Promise.all([home.tapTool(tool(fields)), home.tapTool(tool(fields))])
    expect(opened()).toEqual(target ? [expect.stringContaining(target)] : [])
  })

  // `toEqual` treats an undefined property as absent, so each row also states that the other two
  // effects did not happen.
  it.each<[Partial<HomeBanner>, { page?: string, toast?: string, miniProgram?: string }]>([
    [{ bannerType: 1, linkAddress: '', content: '<p>5% & 6</p>' }, { page: `/setting/pages/richText/richText?bean=${encodeURIComponent('<p>5% & 6</p>')}&title=${encodeURIComponent('减盐')}` }],
    [{ bannerType: 6, prodType: 2, prodId: 9 }, { page: '/shop/pages/goodsDetail/goodsDetail?shopType=2&goodsId=9' }],
    [{ bannerType: 6, id: 99, prodType: 3 }, { toast: '请联系管理员，检查商城设置和商品状态' }],
    [{ bannerType: 7 }, { toast: '二级页面不存在' }],
    [{ bannerType: 20, originalId: '', linkAddress: 'gh_1', content: 'pages/a' }, { miniProgram: 'gh_1\npages/a' }],
    [{ bannerType: 30, linkAddress: 'wx1', content: '/partner/rights/token' }, { miniProgram: 'wx1\npages/rights/index?userToken=demo-rights-token' }],
  ])('banner %j gives %j', async (fields, outcome) => {
    const { home } = await openHome(FATHER)
    await home.tapBanner(banner(fields))
    expect({ page: opened()[0], toast: toastTexts()[0], miniProgram: host.modals[0]?.content }).toEqual(outcome)
  })

  it('stays usable when WeChat never answers a launch', async () => {
    const { home } = await openHome(FATHER)
    // The promise never settles: if a launch were awaited, the guard would stay locked and the
    // last tap would open nothing.
    const launch = vi.spyOn(phone, 'launchMiniProgram').mockReturnValue(new Promise(() => {}))
    await home.tapTool(tool({ isDef: 0, type: 6, linkType: 2 }))
    await home.tapBanner(banner({ bannerType: 30, content: '/partner/rights/token' }))
    await home.tapTool(tool({ type: 1 }))
    expect(launch).toHaveBeenCalledTimes(2)
    expect(opened()).toHaveLength(1)
  })

  it('opens the points shop only while the shop is switched on', async () => {
    const { home } = await openHome(FATHER)
    // The status is also the expected number of pages: 0 opens none, 1 opens one.
    for (const status of [0, 1]) {
      storage.set('storeStatus', status)
      await home.tapBanner(banner({ bannerType: 10, linkAddress: 'integralPage' }))
      expect(opened()).toHaveLength(status)
    }
  })

  it.each(['@evil.example/a', '.evil.example/a', '//evil.example/a', '\\\\evil.example', 'https://evil.example/a'])('sends the token to our own host only, also for %s', async (content) => {
    const { home } = await openHome(FATHER)
    vi.spyOn(envConfig, 'getHost').mockReturnValue('https://app.kestova.example')
    // The refusal ends the handler after its request, so only that request is examined, and the
    // user must see neither toast nor modal.
    host.intercept = () => envelope({ code: 404 })
    await home.tapBanner(banner({ bannerType: 30, content }))
    const { url, header } = host.requests.at(-1)!
    expect([new URL(url).host, header.token]).toEqual(['app.kestova.example', storage.get('token')])
    expect([...host.toasts, ...host.modals]).toEqual([])
  })
})
