/*
 * Checks `openExternalMall` with a launcher that always fails: who is introduced, and which
 * failures are toasted.
 */
import { expect, it, vi } from 'vitest'
import { storage } from '@/utils/storage'
import { launchMiniProgram } from '#phone/miniProgram'
import { FATHER, personById } from '~demo/server/data/people'
import { toastTexts } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { openExternalMall } from './externalMall'

// Vitest lifts this above the imports, so `externalMall` receives the mock as well.
vi.mock('#phone/miniProgram', () => ({ launchMiniProgram: vi.fn() }))

it.each([['invalid appid', ['appId有误']], ['cancel', []]])('introduces only a signed-in user, and handles the failure "%s"', async (reason, toasts) => {
  // The reset also drops the calls counted in the row before.
  vi.mocked(launchMiniProgram).mockReset().mockRejectedValue(new Error(`navigateToMiniProgram:fail ${reason}`))
  storage.set('shopAppId', 'wx-mall')
  storage.set('shopUrl', 'pages/start')
  await openExternalMall()
  signInAs(FATHER)
  await openExternalMall()

  // A single call, since the one made before signing in must not launch anything.
  expect(vi.mocked(launchMiniProgram).mock.calls).toEqual([['wx-mall', 'pages/start', { phone: '13800000001', nickname: '陈建国', avatar: personById(FATHER).avatarUrl }]])
  expect(toastTexts()).toEqual(toasts)
})
