/*
 * Serves the guarding pages: who can be guarded, their areas, fall settings, alarms and the
 * watch's last location. Requests that name a person go through personShown, which refuses a
 * stranger's data; those that name an area reach the same check through areaOf. Areas and fall
 * settings live in the shared tables of guarding.ts, so a change here decides whether the next
 * walk or fall raises an alarm.
 */
import type { Person } from '../data/people'
import type { Routes } from '../endpoint'
import type { AreaConfig, GuardActivationInfo, GuardedMember, WatchLastLocation } from '@/domain/safety/guarding'
import { hasEmergencyContact } from '@/domain/account/user'
import { placeText } from '@/domain/safety/geography'
import { addressAt } from '../../town/addresses'
import { isLocated } from '../account/accountRoutes'
import { personById } from '../data/people'
import { pageOf, refuse } from '../endpoint'
import { acceptedLinksOf, otherEnd, personShown } from '../family/family'
import { timeText } from '../records/recordAnswer'
import { nextId } from '../state'
import { fourGPowerOf, lastReportOf } from '../watch/fourG'
import { alarmsOf } from './alarms'
import { areas, areasOf, fallSettings, fallSettingsOf } from './guarding'

/**
 * The list of members is filtered by this model after the user himself has been added, so he is
 * missing from it too if he wears another device.
 */
const GUARDED_MODEL = 'ZE12'

function areaOf(user: Person, id: unknown) {
  // Converts the id, so a number sent as text also finds its area.
  const area = areas.find(area => area.id === Number(id)) ?? refuse('该安全区域不存在')
  // Called for its refusal only. The owner comes from the stored area, so a request cannot pass by
  // naming another person.
  personShown(user, area.targetUserId)
  return area
}

function checked({ name, radius, alertTargets, centerLat, centerLng }: AreaConfig) {
  // Both limits are allowed: 50 and 5000 pass, 49 and 5001 do not. Number.isFinite also rejects
  // coordinates that arrive as text.
  if (!name || !alertTargets || !Number.isFinite(centerLat) || !Number.isFinite(centerLng) || radius < 50 || radius > 5000)
    refuse('安全区域参数有误')
}

export const safety: Routes = {
  'POST v2/user/my/wearingmanagement/geofence/family/list': ({ user }): GuardedMember[] => [
    { targetUserId: user.id, name: user.name, relation: '本人' },
    ...acceptedLinksOf(user).map(link => ({ targetUserId: otherEnd(link, user).id, name: otherEnd(link, user).name, relation: link.address[user.id].fCall })),
  ].filter(({ targetUserId }) => personById(targetUserId).deviceType === GUARDED_MODEL),

  'POST v2/user/my/wearingmanagement/geofence/user/info': ({ user, params }): GuardActivationInfo => {
    const person = personShown(user, params.targetUserId)
    // A userId of 0 means no butler, which is what the dismissButler control sets.
    return { isLocation: isLocated(person) ? 1 : 0, hasButler: !!person.userId, hasEmergencyContact: hasEmergencyContact(person) }
  },

  'POST v2/user/my/wearingmanagement/geofence/list': ({ user, params }): AreaConfig[] => areasOf(personShown(user, params.targetUserId)),

  'POST v2/user/my/wearingmanagement/geofence/add': ({ user, params }) => {
    const area = params as AreaConfig
    checked(area)
    // The id and owner stand after the spread, so they replace whatever the request carried in
    // those fields.
    areas.push({ ...area, id: nextId(areas), targetUserId: personShown(user, area.targetUserId).id })
  },

  'POST v2/user/my/wearingmanagement/geofence/update': ({ user, params }) => {
    // Runs before the lookup, so bad values are refused even when the area does not exist, and
    // nothing is changed by then.
    checked(params as AreaConfig)
    const area = areaOf(user, params.id)
    // The last argument restores id and owner after the request's fields are copied, so an update
    // can neither renumber an area nor hand it to someone else.
    Object.assign(area, params, { id: area.id, targetUserId: area.targetUserId })
  },

  'POST v2/user/my/wearingmanagement/geofence/toggleStatus': ({ user, params }) => {
    // Only the number 1 switches the notice on; anything else switches it off.
    areaOf(user, params.id).exitNotify = params.exitNotify === 1 ? 1 : 0
  },

  'POST v2/user/my/wearingmanagement/geofence/alarm/list': ({ user, params }) => {
    // The total is that of the alarms left after filtering by kind and date, not of the page.
    const { records, total } = pageOf(alarmsOf(personShown(user, params.targetUserId), params.alarmType, params.date ?? ''), params)
    return { records, total, current: Number(params.pageNum ?? 1) }
  },

  'POST v2/user/my/wearingmanagement/fall/info': ({ user, params }) => fallSettingsOf(personShown(user, params.targetUserId)),

  'POST v2/user/my/wearingmanagement/fall/save': ({ user, params: { fallSwitch, fallGrade, alertTargets, targetUserId } }) => {
    const person = personShown(user, targetUserId)
    // Picks the four known fields, so other request fields are not stored, and takes the id from
    // the person found.
    const settings = { targetUserId: person.id, fallSwitch, fallGrade, alertTargets }
    const stored = fallSettingsOf(person)
    // Keeps one row per person: a second save overwrites the first, and fallSettingsOf, which
    // returns the first match, stays correct.
    if (stored)
      Object.assign(stored, settings)
    else
      fallSettings.push(settings)
  },

  'POST user/location/getUserLocation': ({ user, params }): WatchLastLocation => {
    const person = personShown(user, params.userId)
    const { place, at } = lastReportOf(person)
    // Without a reported place the spread adds nothing, and the answer holds the power alone.
    return { ...place && { wifiLocation: placeText(place), position: addressAt(place), createTime: timeText(at) }, power: fourGPowerOf(person) }
  },
}
