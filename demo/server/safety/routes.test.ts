/*
 * Exercises the guarding routes through the real API client, and the map service through direct
 * requests to the server. The tests sign in as different relatives, change the shared demo data
 * and read back what the routes then answer. Order matters within each test, since later
 * expectations build on earlier walks, links and settings.
 */
import { expect, it } from 'vitest'
import { ApiModel } from '@/api/model'
import { createRequestClient } from '@/api/request'
import { distanceBetween, parsePlace } from '@/domain/safety/geography'
import { AlarmType } from '@/domain/safety/guarding'
import { signInAs } from '~tests/unit/session'
import { fourGBindingOf } from '../data/cast'
import { DAUGHTER, FATHER, MOTHER, personById, UNCLE } from '../data/people'
import { familyLinks } from '../family/family'
import { server } from '../index'
import { guardStatusOf } from './guarding'

const firstPage = { alarmType: AlarmType.FenceExit, date: '', pageNum: 1, pageSize: 20 }
const walk = (metres: number, userId: number) => createRequestClient().post('demo/walkWatch', { metres, userId })
/**
 * Returns the whole page object: total counts all matching alarms, while records holds at most the
 * 20 of the first page.
 */
const exitsOf = async (targetUserId: number) => (await ApiModel.main.getWarningRecords({ ...firstPage, targetUserId })).data!

it('lets only the family see and change what guards a wearer', async () => {
  signInAs(FATHER)
  // Empty although UNCLE wears a guarded watch: the father wears none himself, and his link to
  // UNCLE is not accepted yet.
  expect((await ApiModel.main.getUserZe12()).data).toEqual([])
  // The comma signs UNCLE in before the request is made, to obtain a real area for the father to
  // try his hand at.
  const [area] = (await (signInAs(UNCLE), ApiModel.main.getAreaSettingList({ targetUserId: UNCLE }))).data!

  signInAs(FATHER)
  // The config change names the father as owner and still has to fail, because the route checks
  // the owner of the stored area and not the one in the request.
  for (const call of [
    () => ApiModel.main.getAreaSettingList({ targetUserId: UNCLE }),
    () => ApiModel.main.modifyAreaStatus({ id: area.id, exitNotify: 0 }),
    () => ApiModel.main.modifyAreaConfig({ ...area, targetUserId: FATHER, radius: 5000 }),
    () => ApiModel.user.GetFallWarningInfo({ targetUserId: UNCLE }),
    () => ApiModel.main.getWatchLocation({ userId: UNCLE }),
    () => exitsOf(UNCLE),
  ])
    await expect(call()).rejects.toMatchObject({ data: { msg: '无权查看该用户的数据' } })

  // Accepts the last link in the table, the one between these two. The test depends on its place
  // there.
  familyLinks.at(-1)!.status = 1
  expect((await ApiModel.main.getUserZe12()).data).toEqual([{ targetUserId: UNCLE, name: '陈建华', relation: '二弟' }])
  // The bound leaves room for the random number of exits per day.
  expect((await exitsOf(UNCLE)).total).toBeGreaterThan(40)
})

it('raises an alarm for a watch that leaves a guarded area, where the watch then is', async () => {
  signInAs(DAUGHTER)
  // Gives the mother a ZE12, so that her watch has places to report.
  Object.assign(personById(MOTHER), fourGBindingOf('ZE12', MOTHER))
  // The generated past already counts, so later expectations are relative to this total.
  const before = (await exitsOf(MOTHER)).total!
  const home = parsePlace((await ApiModel.main.getWatchLocation({ userId: MOTHER })).data!.wifiLocation)!
  await ApiModel.main.createAreaConfig({ targetUserId: MOTHER, name: '家', centerLat: home.latitude, centerLng: home.longitude, radius: 300, alertTargets: 'SELF', reportInterval: 5, exitNotify: 1 })
  expect(guardStatusOf(personById(MOTHER))).toEqual({ geofenceStatus: 1, fallAlertStatus: 0 })

  // Inside the radius of 300 m, so the walk moves the watch without an alarm.
  await walk(200, MOTHER)
  expect((await exitsOf(MOTHER)).total).toBe(before)
  await walk(900, MOTHER)
  const [exit] = (await exitsOf(MOTHER)).records!
  // A precision of -2 allows a difference of less than 50 m.
  expect(distanceBetween(home, { latitude: exit.alarmLat!, longitude: exit.alarmLng! })).toBeCloseTo(900, -2)
  const { position, wifiLocation } = (await ApiModel.main.getWatchLocation({ userId: MOTHER })).data!
  // The alarm and the last location must agree, which holds only if the walk is reported before
  // the alarm is raised.
  expect([position, parsePlace(wifiLocation)]).toEqual([exit.alarmAddress, { latitude: exit.alarmLat, longitude: exit.alarmLng }])

  await ApiModel.user.OpenCloseWatchLocationAuth({ userId: MOTHER, isLocation: 0 })
  // Far outside the area, but location is now withheld, so the walk ends before any report and the
  // total stays at one more than before.
  await walk(1500, MOTHER)
  expect((await exitsOf(MOTHER)).total).toBe(before + 1)
})

it('answers as the map service does: the nearest places first, each where the map draws it', async () => {
  const ask = async (path: string, query: Record<string, string>) => (await server.request(`/${path}?${new URLSearchParams(query)}`)).json()
  const location = '120.1598,30.2718'
  expect(await ask('v3/geocode/regeo', { location, key: 'k' })).toMatchObject({ status: '1', regeocode: { formatted_address: '浙江省杭州市西湖区文三路128号' } })
  // The location is valid here, so the missing key alone causes the refusal.
  expect(await ask('v3/geocode/regeo', { location })).toEqual({ status: '0', info: 'INVALID_USER_KEY' })

  const { pois } = await ask('v5/place/around', { location, key: 'k', keywords: '医院', page_size: '3' })
  expect(pois).toHaveLength(3)
  const distances = pois.map((poi: { distance: string }) => Number(poi.distance))
  // Sorts a copy, since sorting in place would change both sides and the comparison would prove
  // nothing.
  expect(distances).toEqual([...distances].sort((a, b) => a - b))
  // Precision 0 allows less than half a metre between the stated distance and the one computed
  // from the coordinates.
  expect(distanceBetween(parsePlace(location)!, parsePlace(pois[0].location)!)).toBeCloseTo(distances[0], 0)
})
