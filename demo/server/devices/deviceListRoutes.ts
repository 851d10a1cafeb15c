/*
 * Answers requests about a person's devices: lists them, binds and unbinds a watch, and deletes
 * entries from the history. Watches and meters are kept in separate stores, which the list joins
 * into one answer. The device list and the watch details go through `personShown` with an id from
 * the request, while binding, unbinding and deleting act on the caller's own devices.
 */
import type { Routes } from '../endpoint'
import type { MeterBinding } from './meters'
import type { IotDeviceEntry, UserBindDevices } from '@/domain/devices/deviceList'
import { MeterKind } from '@/domain/devices/meters'
import { people } from '../data/people'
import { refuse } from '../endpoint'
import { personShown } from '../family/family'
import { picture } from '../pictures/address'
import { timeText } from '../records/recordAnswer'
import { infraredReportTimes, meterBindings, meterLooks, metersOf } from './meters'
import { bindWatch, boundWatchOf, formerWatches, modelNamedIn, unbindWatch, watchesOf } from './watchBindings'

function entryOf({ id, kind, sn, mac, boundAt, unboundAt }: MeterBinding): IotDeviceEntry {
  const [deviceName, icon] = meterLooks[kind]
  // A binding that has ended stays in the list, with status 0 and the date on which it ended.
  const state = unboundAt ? { bindStatus: 0, untieDate: timeText(unboundAt) } : { bindStatus: 1 }
  return { id, deviceType: `${kind}`, deviceName, deviceCode: sn, mac, imageUrl: picture('goods', icon), bindTime: timeText(boundAt), ...state }
}

function remove<Row>(rows: Row[], isMeant: (row: Row) => boolean) {
  const index = rows.findIndex(isMeant)
  // The index is checked first because `splice(-1, 1)` would take out the last row. The array is
  // changed in place, as others share it.
  return index >= 0 && rows.splice(index, 1).length > 0
}

export const deviceList: Routes = {
  'POST customer/user/getUserDeviceList': ({ user, params }): UserBindDevices => {
    const person = personShown(user, params.userId)
    return {
      watchList: watchesOf(person),
      deviceList: meterBindings.filter(({ personId, kind }) => personId === person.id && kind !== MeterKind.Mattress).map(entryOf),
      bedList: metersOf(person, MeterKind.Mattress).map(({ kind, sn, modelType }) => ({ deviceName: meterLooks[kind][0], deviceCode: sn, modelType })),
    }
  },

  'GET customer/infraredDeviceRecord/findUserRecordCount': ({ user }) => infraredReportTimes(user).length,

  'POST customer/user/getUserDeviceInfo': ({ user, params }) => boundWatchOf(personShown(user, params.id)),

  // A Huawei watch sends its name as `watchName`, any other as `identifier`.
  'POST customer/user/deviceBind': ({ user, params: { watchName, identifier, deviceCode, mac } }) => {
    // The user's own entry is passed over, so he can bind the same watch again. People without a
    // Bluetooth address do not count as a clash.
    if (people.some(({ id, bluetooth }) => id !== user.id && bluetooth && bluetooth === mac))
      refuse('该手表已被其他用户绑定')
    const name: string = watchName ?? identifier ?? ''
    // A watch of type 1 is recognised by its code among the user's former ones. Any other must
    // have a known model in its name, and an unknown one is refused before `bindWatch` runs.
    const fourG = formerWatches.find(watch => watch.personId === user.id && watch.watchType === 1 && watch.deviceCode === deviceCode)
    bindWatch(user, fourG
      ? { watchType: 1, deviceType: fourG.deviceType, bluetooth: null, deviceId: deviceCode, imei: deviceCode, watchName: name }
      : { watchType: 0, deviceType: modelNamedIn(name) ?? refuse('暂不支持该型号的手表'), bluetooth: mac, deviceId: deviceCode, imei: watchName ? identifier : null, watchName: name })
  },

  'GET customer/user/unbind': ({ user }) => unbindWatch(user),

  'GET customer/user/deleteHistoryDevice': ({ user, params }) => {
    const isOwn = ({ id, personId }: { id: number, personId: number }) => id === Number(params.id) && personId === user.id
    // The former watches are tried first, and the meters only if nothing was removed there. A
    // meter must have been unbound, so a current binding cannot be deleted this way.
    if (!remove(formerWatches, isOwn) && !remove(meterBindings, binding => isOwn(binding) && !!binding.unboundAt))
      refuse('该设备记录不存在')
  },
}
