/*
 * Lists, looks up, binds and unbinds measuring devices, and saves the body data of the user. The
 * bindings live in the table of ./meters, which these handlers read through currentBindings and
 * metersOf and change through bindMeter or by ending a row. Lists may be asked for a family
 * member, but binding and unbinding act on the user alone.
 */
import type { Routes } from '../endpoint'
import type { BoundMeter, SnDeviceInfo } from '@/domain/devices/meters'
import { MeterKind } from '@/domain/devices/meters'
import { BUTLER_ID, people } from '../data/people'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { timeText } from '../records/recordAnswer'
import { bindMeter, BUTLERS_METER, currentBindings, meterBySn, metersOf, scaleWith, STRANGER } from './meters'

/**
 * Keeps the first three and last four digits of the phone. An owner who is not among the people is
 * shown as STRANGER.
 */
function ownerOf(personId: number) {
  const { name, phone } = people.find(({ id }) => id === personId) ?? STRANGER
  return { status: 1, userId: personId, userName: name, phone: `${phone.slice(0, 3)}****${phone.slice(-4)}` }
}

export const meters: Routes = {
  'POST customer/device/bindList': ({ user, params }): BoundMeter[] =>
    metersOf(personShown(user, params.userId), Number(params.deviceType)).map(({ kind, sn, mac, modelType, boundAt }) => ({ sn, deviceType: kind, mac, modelType, bindTime: timeText(boundAt) })),

  'POST customer/device/findDeviceBySn': ({ user, params }): SnDeviceInfo | undefined => {
    const meter = meterBySn(params.sn)
    if (!meter)
      return undefined
    // A scale is free for whoever has not bound it yet.
    const binding = currentBindings().find(({ sn, personId }) => sn === meter.sn && (meter.kind !== MeterKind.Scale || personId === user.id))
    // The owner's fields come last, so their status 1 replaces the 0. Without a binding the spread
    // adds nothing.
    return { sn: meter.sn, deviceType: meter.kind, butlerId: meter === BUTLERS_METER ? BUTLER_ID : 0, status: 0, ...binding && ownerOf(binding.personId) }
  },

  'POST customer/device/bind': ({ user, params }) => {
    // A scale is known by its mac and needs no entry in the seed. Without a mac it is looked up by
    // sn, as the others are.
    const isScale = Number(params.deviceType) === MeterKind.Scale && params.mac
    // An empty modelType becomes undefined, so that scaleWith falls back to 'VE'.
    const meter = isScale ? scaleWith(params.mac, params.modelType || undefined) : meterBySn(params.sn) ?? refuse('SN号不存在')
    // Comparing objects works because meterBySn returns this very constant.
    if (meter === BUTLERS_METER)
      refuse('该设备已被管家绑定')
    bindMeter(user, meter)
  },

  'POST customer/device/saveUserBaseInfo': ({ user, params: { sex, height, birthday, birthdayType } }) =>
    void Object.assign(user, { sex: String(sex), height: Number(height), birthday, birthdayType: Number(birthdayType) }),

  'POST customer/device/unBind': ({ user, params }) => {
    const binding = currentBindings().find(({ sn, personId }) => sn === params.sn && personId === user.id) ?? refuse('您未绑定该设备')
    // The row is ended, not removed: bindMeter takes it up again when the same person binds the
    // same sn.
    binding.unboundAt = Date.now()
    if (binding.kind === MeterKind.Scale)
      user.bodyFatMac = null
  },
}
