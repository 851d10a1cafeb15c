import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { DAUGHTER, FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useUricAcidProfile } from './useUricAcidProfile'

const pause = (ms = 20) => vi.advanceTimersByTimeAsync(ms)

async function open(query: Record<string, string> = {}) {
  const { state } = mountPage(useUricAcidProfile, query)
  await pause()
  return state
}

beforeEach(() => {
  signInAs(FATHER)
  host.pages = [{ route: 'monitor' }, { route: 'profile' }]
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => vi.useRealTimers())

it.each([
  [{ height: 0, weight: 60, smokeState: null, drinkState: 2 }, { height: '', weight: '60', smokeState: 0, drinkState: 2 }],
  [{ height: '171', drinkState: 3 }, { height: '171', weight: '', smokeState: undefined, drinkState: undefined }],
])('fills the form from %j', async (data, form) => {
  host.intercept = () => envelope({ data })
  expect((await open({ type: '1' })).form).toEqual(form)
  expect((await open()).form).toEqual({ ...form, smokeState: undefined, drinkState: undefined })
})

it('asks for one missing answer after the other, keeps all when saving fails, and saves them for the person shown', async () => {
  signInAs(DAUGHTER)
  host.intercept = () => envelope({ code: 500, msg: '服务繁忙' })
  const { form, submit } = await open({ userId: `${MOTHER}`, type: '1' })
  host.toasts.length = 0
  for (const answer of [{ height: '158' }, { weight: '58.5' }, { smokeState: 0 }, { drinkState: 1 }]) {
    await submit()
    Object.assign(form, answer)
  }
  await submit()
  expect(toastTexts()).toEqual(['请输入身高', '请输入体重', '请选择是否吸烟', '请选择是否饮酒', '服务繁忙'])

  host.intercept = undefined
  submit()
  await pause(900)
  expect(host.navigations).toEqual([])
  await pause(200)
  expect(host.navigations).toEqual(['navigateBack 1'])
  signInAs(MOTHER)
  expect((await open({ type: '1' })).form).toEqual({ height: '158', weight: '58.5', smokeState: 0, drinkState: 1 })
})
