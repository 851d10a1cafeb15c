/*
 * Mounts the place search with a simulated phone and map service, and checks where it searches,
 * what it hands back and which obstacle it shows. The page is given a place that differs from the
 * phone's own position, so the `location` in a request tells which of the two was used. `obstacle`
 * describes what is in the way, and `overcome` acts on it.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { setLocationFailure } from '~demo/phone/location'
import { permissionLog } from '~demo/phone/permissions'
import { UNCLE } from '~demo/server/data/cast'
import { host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAreaSearch } from './useAreaSearch'

beforeEach(() => signInAs(UNCLE))

async function open() {
  const page = mountPage(useAreaSearch, { location: '116.39742,39.909' })
  // Waits until the phone has been located, or has failed to be.
  await vi.waitUntil(() => !page.state.busyText.value)
  return page
}

const searchedAround = () => host.requests.filter(({ url }) => url.includes('place/around')).map(({ url }) => new URLSearchParams(url.split('?')[1]).get('location'))

it('searches around the phone, again at each show, and hands the tapped place back', async () => {
  const { state, show } = await open()
  state.words.value = '  '
  await state.search()
  state.words.value = '图书馆'
  await state.search()
  show()
  expect(state.places.value.length).toBeGreaterThan(0)
  await vi.waitUntil(() => !state.busyText.value)
  // Two requests for three calls: blank words send none, the search for the library sends one, and
  // the new show repeats it.
  expect(searchedAround()).toEqual(['120.1598,30.2718', '120.1598,30.2718'])

  state.choose(state.places.value[0])
  expect(host.events.at(-1)).toMatchObject({ name: 'changeAddress', payload: { name: '市图书馆', address: expect.stringContaining('浙江省杭州市西湖区') } })
  // The service is not the app's own server, so the user's session must not go along.
  expect(host.requests.every(({ url, header }) => !url.includes('place/around') || !header?.Authorization)).toBe(true)
})

it('searches around the given place while the phone is being located, and when it can\'t be', async () => {
  setLocationFailure('timeout')
  // Mounted without `open`, which would wait for the end of the locating that this search has to
  // overlap.
  const { state } = mountPage(useAreaSearch, { location: '116.39742,39.909' })
  state.words.value = '图书馆'
  await state.search()
  expect(state.places.value.length).toBeGreaterThan(0)
  await vi.waitUntil(() => !state.busyText.value)
  expect(state.places.value.length).toBeGreaterThan(0)
  state.words.value = '医院'
  await state.search()
  // The set folds repeated searches into one, so a single request around another place would show.
  expect([new Set(searchedAround()), state.places.value.length > 0, state.obstacle.value]).toEqual([new Set(['116.39742,39.909']), true, undefined])
})

it('blames no permission when the phone finds no position', async () => {
  setLocationFailure('timeout')
  const { state } = await open()
  // No search has run here, so the failed locating itself is shown. Its button tries again instead
  // of leading to the settings.
  expect(state.obstacle.value).toMatchObject({ title: '定位失败', buttonText: '重试' })
})

it('opens the system settings by itself once, and then only for the button', async () => {
  vi.useFakeTimers()
  setLocationFailure('cancel')
  const { state, show } = mountPage(useAreaSearch)
  await vi.advanceTimersByTimeAsync(1100)
  show()
  await vi.advanceTimersByTimeAsync(1100)
  // After two shows the settings have been opened once, and the button is left to do it again.
  expect([permissionLog().settingsOpened, state.obstacle.value?.buttonText]).toEqual([1, '去设置'])

  // Not awaited yet: the failure is lifted and the fake clock moved on first, as if the user had
  // allowed it during his visit.
  const visit = state.overcome(state.obstacle.value!)
  setLocationFailure('')
  await vi.advanceTimersByTimeAsync(1100)
  await visit
  expect([permissionLog().settingsOpened, state.obstacle.value]).toEqual([2, undefined])
})

it('says that a search has failed, and repeats it on request', async () => {
  const { state } = await open()
  state.words.value = '医院'
  host.intercept = ({ url }) => url.includes('place/around') ? { errMsg: 'request:fail' } : undefined
  await state.search()
  expect(state.obstacle.value?.title).toBe('搜索失败')
  host.intercept = undefined
  // The words are not entered again, so the repeated search must use those of the failed one.
  await state.overcome(state.obstacle.value!)
  expect(state.places.value.length).toBeGreaterThan(0)
})
