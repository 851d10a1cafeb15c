import { expect, it, vi } from 'vitest'
import { useUserStore } from '@/store/modules/user'
import { isLogin } from '@/utils/session'
import { demoCodes, setNextScan } from '~demo/phone/scanner'
import { organizationOf } from '~demo/server/account/organizations'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useJoinOrganization } from './useJoinOrganization'

const BAD_CODE = '扫码错误，请扫描门店用户授权码'

it.each([
  ['organization', 'SH6602', []],
  ['specialInviter', 'typed', [BAD_CODE]],
  ['nonsense', 'typed', [BAD_CODE]],
] as const)('scanning the code "%s" leaves %s in the field', async (code, text, toasts) => {
  const { authCode, scan } = mountPage(useJoinOrganization).state
  authCode.value = 'typed'
  setNextScan(demoCodes[code].text)
  await scan()
  expect(authCode.value).toBe(text)
  expect(toastTexts()).toEqual(toasts)
})

it('signs out 2 s after joining, even when the page was left, and never after a refusal', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  signInAs(FATHER)
  const { state: { authCode, join }, unload } = mountPage(useJoinOrganization)
  await join()
  authCode.value = 'NOSUCH'
  await expect(join()).rejects.toBeDefined()
  await vi.advanceTimersByTimeAsync(5000)

  authCode.value = 'SH6602'
  await join()
  await join()
  unload()
  expect(toastTexts()).toEqual(['请输入机构授权码', '机构授权码不存在，请核对后重试', '关联机构成功！'])
  expect(organizationOf(FATHER)?.authCode).toBe('SH6602')
  await vi.advanceTimersByTimeAsync(1999)
  expect(isLogin()).toBe(true)

  await vi.advanceTimersByTimeAsync(1)
  expect(isLogin()).toBe(false)
  expect(useUserStore().token).toBe('')
  expect(host.navigations).toEqual(['reLaunch /package-login/pages/login/index'])
})
