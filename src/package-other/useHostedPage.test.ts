/*
 * Checks which address a hosted page shows, that the fixed agreements can be fetched from the demo
 * server, and how the page answers messages and sets its title. The tests mount the composable on
 * a simulated stack of pages, then read the navigations and titles that the host has recorded.
 */
import { expect, it, vi } from 'vitest'
import { makerHost } from '@/utils/editions'
import { envConfig } from '@/utils/envConfig'
import { server } from '~demo/server'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { documentOf } from './documents'
import { useHostedPage } from './useHostedPage'

const link = 'https://a.example/page'
const SECOND_EDITION = import.meta.env.VITE_SECOND_DOCUMENTS_APP_ID

function open(query: Record<string, string> = {}) {
  // Two pages deep, so that closing the hosted page has a page to go back to.
  host.pages = [{ route: 'pages/home/index' }, { route: 'package-other/pages/h5/h5' }]
  return mountPage(() => useHostedPage('Kestova'), query)
}

// A type that names no document gives way to the link, while type 1 wins over it. Type 5 takes
// advUrl and leaves the link aside.
it.each<[Record<string, string>, string, boolean]>([
  [{}, `${makerHost}/api/static/app/privacyNewMiniProgram.html`, false],
  [{ type: '1', link }, `${makerHost}/api/static/app/privacyMiniProgram.html`, false],
  [{ type: 'constructor', link }, link, false],
  [{ type: '5', link, advUrl: `${link}.png` }, `${link}.png`, true],
])('shows for the query %j the address %s', (query, address, isAdvert) => {
  expect(open(query).state.content.value).toEqual({ address, isAdvert })
})

it('has every fixed document on the demo host, and the second set only in its edition', async () => {
  expect(documentOf('3', SECOND_EDITION)).toBe(`${makerHost}/set2/yszc.html`)
  const titles = ['用户服务协议', '隐私政策', '电子签名协议']
  // The order within each list must be that of the titles, because the index pairs them.
  for (const addresses of [
    ...['', SECOND_EDITION].map(appId => ['1', '2', '4'].map(type => documentOf(type, appId)!)),
    [envConfig.userAgreement, envConfig.privacyAgreement, envConfig.electronicProtocol],
  ]) {
    for (const [index, address] of addresses.entries())
      expect(await (await server.request(address)).text()).toContain(`<h1>${titles[index]}</h1>`)
  }
})

// The user id has to arrive encoded, or its "&type=1" would add a second type to the address. A
// first message that is null or names an unknown action ends the matter: the closePage behind the
// null is not carried out.
it.each([
  [[{ action: 'goToWeight', userId: '7&type=1' }], ['navigateTo /health/pages/weigthDetailManagerList/weigthDetailManagerList?type=3&userId=7%26type%3D1']],
  [[{ action: 'closePage' }, { action: 'goToWeight' }], ['navigateBack 1']],
  [[null, { action: 'closePage' }], []],
  [[{ action: 'reLaunch' }], []],
])('acts on the first of the messages %j', (messages, navigations) => {
  open().state.receive(messages)
  expect(host.navigations).toEqual(navigations)
})

it('closes only itself, however often it is told to', () => {
  const { state } = open()
  state.receive([{ action: 'closePage' }])
  state.receive([{ action: 'closePage' }])
  expect(host.navigations).toEqual(['navigateBack 1'])
})

// The second page is hidden before its title is due again, so its default title appears once. The
// first page was not hidden and gets its title twice, at loading and after the wait.
it('sets its title again after the hosted page has loaded, but never on a page above it', () => {
  vi.useFakeTimers()
  open({ title: '我的权益' })
  open().hide()
  vi.advanceTimersByTime(1000)
  expect(host.titles).toEqual(['我的权益', 'Kestova', '我的权益'])
})
