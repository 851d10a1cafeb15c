import type { LocationEventType } from './location'
import { expect, it, vi } from 'vitest'
import { setLocationFailure } from '~demo/phone/location'
import { permissionLog, setLocationService } from '~demo/phone/permissions'
import { LocationHelper } from './location'

function follow() {
  const events: LocationEventType[] = []
  return { events, helper: new LocationHelper({ onStatusChange: ({ type }) => events.push(type) }) }
}

it('resolves with a fix and its coordinates as text', async () => {
  const { events, helper } = follow()
  expect(helper.getCurrentMessage().title).toBe('定位失败')
  expect(await helper.init()).toMatchObject({ latitude: 30.2718, address: '30.271800,120.159800', status: { hasLocation: true, hasAddress: true } })
  expect(events).toEqual(['authorized', 'location_success', 'location_success'])
})

it('asks once more when the permission was not refused by the user', async () => {
  setLocationFailure('auth denied')
  const { events, helper } = follow()
  await expect(helper.init()).rejects.toThrow('App定位权限未开启，请前往设置页开启')
  expect(events).toEqual(['app_location_unauthorized', 'app_location_denied'])
  expect(permissionLog().settingsOpened).toBe(0)
})

it('blames no permission when the phone only finds no position', async () => {
  setLocationFailure('timeout')
  const { events, helper } = follow()
  await expect(helper.init()).rejects.toMatchObject({ message: { title: '定位失败' } })
  expect([new Set(events), permissionLog().settingsOpened]).toEqual([new Set(['location_fail']), 0])
})

it('opens the settings for a refusal, once by itself, and goes on after a grant', async () => {
  vi.useFakeTimers()
  setLocationFailure('cancel')
  const { events, helper } = follow()
  const refused = expect(helper.init()).rejects.toThrow('App定位权限未开启')
  await vi.advanceTimersByTimeAsync(1000)
  await refused
  expect(events).toEqual(['app_location_denied', 'app_location_denied', 'setting_fail'])
  await expect(helper.init()).rejects.toThrow('App定位权限未开启')
  expect(permissionLog().settingsOpened).toBe(1)

  const visit = helper.openSetting()
  setLocationFailure('')
  await vi.advanceTimersByTimeAsync(1000)
  expect(await visit).toMatchObject({ success: true, type: 'authorized' })
})

it('names the phone\'s own switch', async () => {
  setLocationService(false)
  const { helper } = follow()
  await expect(helper.init()).rejects.toThrow('系统定位未开启')
  expect(helper.getCurrentMessage().content).toContain('"手机-设置"里开启手机定位')
})

it.each([
  ['system permission denied', '无法获取定位'],
  ['timeout', '定位失败'],
])('explains a fix that fails with "%s"', async (reason, title) => {
  setLocationFailure(reason)
  await expect(follow().helper.getLocation()).rejects.toMatchObject({ error: { errMsg: `getLocation:fail ${reason}` }, message: { title } })
})
