import type { PageSetName } from './pageSets'
import { describe, expect, it, vi } from 'vitest'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { useModalPromise } from '@/hooks/useModalPromise'
import { attachSessionEffects } from '@/services/sessionEffects'
import { useUserStore } from '@/store/modules/user'
import { FATHER, MOTHER, personById, personByPhone, personOfSession } from '~demo/server/data/people'
import { linksOf } from '~demo/server/family/family'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAccountSafety, useSettings } from './useMenus'

attachSessionEffects()

function openMenu(useMenu: typeof useSettings, set: PageSetName) {
  const page = mountPage(() => {
    const { rows, dialog } = useMenu(set)
    const popup = useModalPromise()
    dialog.value = popup
    return { rows, popup }
  })
  const { rows, popup } = page.state
  return {
    ...page,
    titles: () => rows.value.map(row => row.title),
    tap: (title: string) => rows.value.find(row => row.title === title)!.open!(),
    press: (text: string) => popup.options.value.confirmText === text ? popup.confirm() : popup.cancel(),
  }
}

const oneTurn = () => new Promise(resolve => setTimeout(resolve))

it.each([
  ['mine', -1, false],
  ['mine', 0, true],
  ['mine', undefined, true],
  ['setting', 0, false],
  ['setting', 1, true],
  ['setting', undefined, false],
] as const)('%s with watch type %s lists the watch location: %s', (set, watchType, isListed) => {
  if (watchType !== undefined) {
    personById(FATHER).watchType = watchType
    signInAs(FATHER)
  }
  expect(openMenu(useSettings, set).titles().includes('手表位置授权')).toBe(isListed)
})

it('opens the watch location with the state that the back end holds, and not without it', async () => {
  signInAs(FATHER)
  const { tap } = openMenu(useSettings, 'mine')
  await tap('手表位置授权')
  host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
  await expect(tap('手表位置授权')).rejects.toBeDefined()

  expect(host.navigations).toEqual(['navigateTo /package-mine/pages/watch-position-auth/index?isLocation=1'])
})

describe.each(['mine', 'setting'] as const)('%s', (set) => {
  it('signs out only when confirmed, and lets go of the watch', async () => {
    signInAs(FATHER)
    const disconnect = vi.spyOn(await loadWatchRuntime(), 'disconnect').mockClear()
    const { tap, press } = openMenu(useSettings, set)

    await Promise.all([tap('退出登录'), press('取消')])
    expect(useUserStore().userInfo.id).toBe(FATHER)

    await Promise.all([tap('退出登录'), press('确定')])
    expect(useUserStore().userInfo).toEqual({})
    expect(host.storage.size).toBe(0)
    expect(disconnect).toHaveBeenCalledOnce()
  })

  it('cancels the account on "确定": its session, its number and its family ties are gone', async () => {
    signInAs(FATHER)
    const { token, authId } = useUserStore()
    const { tap, press, state } = openMenu(useAccountSafety, set)
    tap('账号注销')
    expect(state.popup.options.value.cancelText).toBe(set === 'mine' ? '确定' : '取消')
    press('确定')

    await vi.waitUntil(() => host.storage.size === 0)
    expect(useUserStore().userInfo).toEqual({})
    expect(personOfSession(token, authId)).toBeUndefined()
    expect(personByPhone('13800000001')).toBeUndefined()
    expect(linksOf(personById(MOTHER))).toHaveLength(1)
  })

  it.each<[string, (page: ReturnType<typeof openMenu>) => unknown]>([
    ['is answered with "取消"', page => page.press('取消')],
    ['is replaced by a second tap', page => page.tap('账号注销')],
    ['is closed by the back key', page => page.fire('backPress', { from: 'backbutton' })],
    ['goes with its page', page => page.unload()],
  ])('deletes nothing when the dialog %s', async (_, end) => {
    signInAs(FATHER)
    const page = openMenu(useAccountSafety, set)
    page.tap('账号注销')
    end(page)
    await oneTurn()

    expect(host.requests).toEqual([])
  })

  it('stays signed in when the cancellation is refused', async () => {
    signInAs(FATHER)
    host.intercept = () => envelope({ code: 500, msg: '请先解绑手表' })
    const { tap, press } = openMenu(useAccountSafety, set)
    tap('账号注销')
    press('确定')
    await oneTurn()

    expect([...new Set(toastTexts())]).toEqual(['请先解绑手表'])
    expect(host.storage.has('token')).toBe(true)
  })
})
