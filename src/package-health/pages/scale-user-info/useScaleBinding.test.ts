/*
 * Mounts the scale-binding form as a page and checks three results: the requests sent, the toasts
 * shown and the navigation that follows. `open` is the common way in and hands back the
 * composable's own refs and functions. Timers are faked before each test, so a delayed departure
 * happens only when a test moves the clock on.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { useUserStore } from '@/store/modules/user'
import { DAUGHTER, FATHERS_SCALE } from '~demo/server/data/cast'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useScaleBinding } from './useScaleBinding'

const { mac } = FATHERS_SCALE

beforeEach(() => {
  vi.useFakeTimers()
  signInAs(DAUGHTER)
})

/**
 * Waits for the body data first; a form filled in earlier could still be changed by the load.
 */
async function open(query: Record<string, string>) {
  const page = mountPage(useScaleBinding, query)
  await vi.waitUntil(() => page.state.status.value === 'loaded')
  return { ...page, ...page.state }
}

// 'VE-Vadiz' contains 'VE' and method '2' ends on the health tab. 'GBF-1' sends an empty model
// type, and 'x' becomes NaN, which is not 2, so that row goes on to the measuring page.
it.each([
  ['VE-Vadiz', '2', 'VE', 'switchTab /pages/health/index'],
  ['GBF-1', 'x', '', 'redirectTo /package-health/pages/body-fat-measure/index'],
])('binds %s once by method %s, with the height typed before another show', async (deviceName, bindMethod, modelType, navigation) => {
  const { form, submit, load } = await open({ mac, deviceName, bindMethod })
  form.value.height = '260'
  await load()
  await Promise.all([submit(), submit()])
  await vi.advanceTimersByTimeAsync(1000)
  expect(host.requests.filter(({ url }) => url.endsWith('device/bind')).map(({ data }) => data)).toMatchObject([{ mac, deviceType: 3, modelType }])
  expect(host.navigations).toEqual([navigation])
  await vi.waitFor(() => expect(useUserStore().userInfo).toMatchObject({ height: 260, bodyFatMac: mac }))
})

it('says what is wrong and stays', async () => {
  const { form, submit } = await open({ mac })
  form.value.height = '49'
  await submit()
  expect(toastTexts()).toEqual(['请输入正确身高'])
  form.value.height = '165'
  // An empty `msg` brings out the form's own text. In the third round binding succeeds and only
  // the saving fails.
  for (const [path, msg, text] of [['bind', '秤已停用', '秤已停用'], ['bind', '', '绑定失败'], ['saveUserBaseInfo', '', '保存失败']]) {
    host.intercept = ({ url }) => url.endsWith(path) ? envelope({ code: 1, msg }) : undefined
    await submit()
    expect(toastTexts().at(-1)).toBe(text)
  }
  // Passing the one-second delay proves that no departure was left waiting.
  await vi.advanceTimersByTimeAsync(1000)
  expect(host.navigations).toEqual([])
})

it('goes back without an address', async () => {
  host.pages = [{ route: 'scan' }, { route: 'form' }]
  await (await open({})).submit()
  await vi.advanceTimersByTimeAsync(1000)
  expect([toastTexts(), host.navigations]).toEqual([['请传入体脂秤设备 mac 地址', '请选择体脂秤设备'], ['navigateBack 1']])
})
