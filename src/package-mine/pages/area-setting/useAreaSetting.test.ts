import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { FATHER, fourGBindingOf, MOTHER, UNCLE } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { areas, homeArea } from '~demo/server/safety/guarding'
import { attachDialog } from '~tests/unit/dialog'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAreaSetting } from './useAreaSetting'

async function open(userId: number) {
  signInAs(userId)
  const { state } = mountPage(() => {
    const page = useAreaSetting()
    return { ...page, popup: attachDialog(page.dialog) }
  })
  await vi.waitUntil(() => state.area.value || state.hasNoArea.value)
  await vi.waitUntil(() => !state.member.value || state.activation.answer.value)
  return state
}

const switchRequests = () => host.requests.filter(({ url }) => url.endsWith('toggleStatus')).map(({ data }) => data.exitNotify)

it('switches the guard, and puts the switch back when the back end refuses', async () => {
  const page = await open(UNCLE)
  await page.toggle(page.area.value!)
  expect([areas[0].exitNotify, page.area.value?.exitNotify]).toEqual([0, 0])

  host.intercept = ({ url }) => url.endsWith('toggleStatus') ? envelope({ code: 500 }) : undefined
  const refused = page.toggle(page.area.value!)
  expect(page.area.value?.exitNotify).toBe(1)
  await expect(refused).rejects.toBeDefined()
  expect(page.area.value?.exitNotify).toBe(0)
})

it('leaves the switch alone while the watch may not report where it is, which only its wearer can change', async () => {
  await (signInAs(UNCLE), ApiModel.user.OpenCloseWatchLocationAuth({ userId: UNCLE, isLocation: 0 }))
  const page = await open(UNCLE)
  await Promise.all([page.toggle(page.area.value!), page.popup.tap('去授权')])
  expect(host.navigations).toEqual(['navigateTo /package-mine/pages/watch-position-auth/index?isLocation=0'])

  signInAs(MOTHER)
  Object.assign(personById(MOTHER), fourGBindingOf('ZE12', MOTHER))
  areas.push(homeArea({ id: MOTHER }))
  await ApiModel.user.OpenCloseWatchLocationAuth({ userId: MOTHER, isLocation: 0 })
  const fathersPage = await open(FATHER)
  const [, notice] = await Promise.all([fathersPage.toggle(fathersPage.area.value!), fathersPage.popup.tap('知道了')])
  expect(notice).toContain('需打开才能生效')
  expect([switchRequests(), host.navigations.length]).toEqual([[], 1])
})

it('warns of a missing butler and switches all the same', async () => {
  personById(UNCLE).userId = 0
  const page = await open(UNCLE)
  await Promise.all([page.toggle(page.area.value!), page.popup.tap('知道了')])
  expect(switchRequests()).toEqual([0, 0])
})

it('offers no new area while it isn\'t known whether there is one, whatever it has heard before', async () => {
  const [area] = areas.splice(0)
  const page = await open(UNCLE)
  expect(page.hasNoArea.value).toBe(true)
  areas.push(area)
  host.intercept = ({ url }) => url.endsWith('geofence/list') ? envelope({ code: 500 }) : undefined
  await page.reload()
  expect([page.areas.status.value, page.area.value, page.hasNoArea.value]).toEqual(['failed', undefined, false])
  host.intercept = undefined
  await page.reload()
  expect(page.area.value).toMatchObject({ targetUserId: UNCLE })
})

it('takes an empty answer about a member for one who has nothing set up', async () => {
  host.intercept = ({ url }) => url.endsWith('user/info') ? envelope({ data: null }) : undefined
  const page = await open(UNCLE)
  await Promise.all([page.toggle(page.area.value!), page.popup.tap('去授权')])
  expect(switchRequests()).toEqual([])
})

it('asks for a member first where no one wears such a watch', async () => {
  const page = await open(FATHER)
  page.openEditor()
  expect([toastTexts(), host.navigations]).toEqual([['请先选择家人'], []])
})
