import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { setLocationFailure } from '~demo/phone/location'
import { DAUGHTER, fourGBindingOf, MOTHER, UNCLE } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { areas } from '~demo/server/safety/guarding'
import { attachDialog } from '~tests/unit/dialog'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAreaEditor } from './useAreaEditor'

const LIBRARY = { location: '120.16,30.28', address: '浙江省杭州市西湖区学士路8号', name: '市图书馆', adname: '西湖区' }

function open(userId: number, targetUserId: number, currentAreaInfo?: object) {
  signInAs(userId)
  return mountPage(() => {
    const page = useAreaEditor()
    return { ...page, popup: attachDialog(page.dialog) }
  }, { targetUserId: `${targetUserId}`, currentAreaInfo: JSON.stringify(currentAreaInfo ?? null) }).state
}

it('makes a new area where the phone is, once it knows the place and whom to tell', async () => {
  Object.assign(personById(MOTHER), fourGBindingOf('ZE12', MOTHER))
  const page = open(DAUGHTER, MOTHER)
  await page.confirm()
  await page.chooseCurrentPlace()
  await page.confirm()
  page.form.targets = ['SELF']
  await page.confirm()
  expect(toastTexts()).toEqual(['请先获取位置信息', '请选择提醒范围', '设置成功'])
  expect(areas.at(-1)).toMatchObject({ targetUserId: MOTHER, name: '浙江省杭州市西湖区文三路128号', centerLat: 30.2718, radius: 50, alertTargets: 'SELF', reportInterval: 10, exitNotify: 1 })
})

it('changes an area without switching it on, and takes its middle from the search', async () => {
  areas[0].exitNotify = 0
  const page = open(UNCLE, UNCLE, areas[0])
  expect([page.centre.name, page.form]).toMatchObject([areas[0].name, { radius: 500, targets: ['EMERGENCY', 'BUTLER'] }])
  emitAppEvent('changeAddress', LIBRARY)
  emitAppEvent('changeAddress', { ...LIBRARY, location: '', address: '无名之地' })
  await page.confirm()
  expect(areas).toMatchObject([{ id: UNCLE, exitNotify: 0, name: LIBRARY.address, centerLng: 120.16, centerLat: 30.28 }])
})

it('never gives a new place the former one\'s address', async () => {
  const page = open(UNCLE, UNCLE, areas[0])
  host.intercept = ({ url }) => url.includes('regeo') ? { errMsg: 'request:fail' } : undefined
  await page.chooseCurrentPlace()
  expect(page.centre.name).toBe('30.271800,120.159800')
})

it.each([
  ['system permission denied', [], ['去设置', '去设置']],
  ['timeout', ['定位失败，请检查定位服务'], []],
])('explains why the phone can\'t be located: %s', async (reason, toasts, answers) => {
  const page = open(UNCLE, UNCLE)
  setLocationFailure(reason)
  const done = page.chooseCurrentPlace()
  for (const answer of answers)
    await page.popup.tap(answer)
  await done
  expect([toastTexts(), host.loading]).toEqual([toasts, undefined])
})

it('lists what keeps an alarm from a member, and saves all the same; the user himself is led to the last of it', async () => {
  Object.assign(personById(MOTHER), { ...fourGBindingOf('ZE12', MOTHER), userId: 0, urgentPhone: null })
  await (signInAs(MOTHER), ApiModel.user.OpenCloseWatchLocationAuth({ userId: MOTHER, isLocation: 0 }))
  const area = { ...areas[0], id: undefined, targetUserId: MOTHER }

  const daughters = open(DAUGHTER, MOTHER, area)
  const [, tips] = await Promise.all([daughters.confirm(), daughters.popup.tap('知道了')])
  expect(tips?.split('\n').map(line => line.slice(0, 9))).toEqual(['1. 用户手表位置', '2. 当前用户无管', '3. 当前用户未设'])
  await vi.waitUntil(() => areas.length === 2)

  const own = open(MOTHER, MOTHER, area)
  await Promise.all([own.confirm(), own.popup.tap('去设置')])
  expect([areas.length, host.navigations.at(-1)]).toEqual([2, 'navigateTo /package-health-self/pages/improve-user-info/index'])
})

it('says that nothing was saved when the user has gone before he could read what is missing', async () => {
  Object.assign(personById(MOTHER), { ...fourGBindingOf('ZE12', MOTHER), urgentPhone: null })
  const page = open(MOTHER, MOTHER, { ...areas[0], id: undefined })
  page.dialog.value = undefined
  await page.confirm()
  expect([areas.length, toastTexts()]).toEqual([1, ['安全区域未保存，请重新设置']])
})
