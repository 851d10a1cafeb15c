/*
 * Answers the requests about the sensors at home: their rooms, settings, logs and live values. The
 * handlers reach a sensor through sensorsOf or sensorOf, so a user without a bound care device
 * gets empty lists or a refusal. Changed settings are written into the shared sensor objects,
 * where the next device list picks them up.
 */
import type { Routes } from '../endpoint'
import type { Sensor } from './sensors'
import type { ElderlyCareDevice } from '@/domain/care/sensors'
import { paramSettingOf } from '@/domain/care/sensors'
import { lifeOf } from '../data/readings/lives'
import { pageOf, refuse } from '../endpoint'
import { liveValuesOf } from './liveValues'
import { logOf, OFFLINE, ONLINE } from './sensorLog'
import { places, sensorOf, sensorsOf, VITAL_SIGN_MONITOR } from './sensors'

function recordOf(sensor: Sensor): ElderlyCareDevice {
  // The fields named here are left out or sent under other names; the rest go out unchanged.
  const { placeId, isOffline, alarms, sos, ...facts } = sensor
  const log = logOf(sensor)
  // The log is newest first, so the first match is the latest. Without a match the time is
  // undefined.
  const lastTime = (event: string) => log.find(entry => entry.typeName === event)?.createTime
  return {
    ...facts,
    onlineStatus: isOffline ? 0 : 1,
    lastOnlineTime: lastTime(ONLINE),
    lastOfflineTime: lastTime(OFFLINE),
    warningSettingList: alarms,
    paramSetting: sos && paramSettingOf(sos),
  }
}

export const careSensors: Routes = {
  'POST customer/elderlyDevice/getPlaceList': ({ user }) => sensorsOf(user).length ? places : [],

  'POST customer/elderlyDevice/getDeviceList': ({ user, params: { placeId } }) =>
    sensorsOf(user).filter(sensor => !placeId || sensor.placeId === Number(placeId)).map(recordOf),

  'GET customer/elderlyDevice/getOneDeviceInfo': ({ user, params }) => recordOf(sensorOf(user, params.id)),

  'POST customer/elderlyDevice/warningSetting': ({ user, params }) => {
    const values = JSON.parse(params.warningSetting)
    // The values come keyed by alarm, so {"fall":0} switches off that alarm and leaves the others
    // as they were. The ?? matters: 0 is a valid value and must not fall back to the old one.
    sensorOf(user, params.id).alarms.forEach(alarm => alarm.value = values[alarm.key] ?? alarm.value)
  },

  'POST customer/elderlyDevice/sosParamSetting': ({ user, params: { id, phone1, phone2, phone3, button1, button2 } }) => {
    // Only a sensor that has sos can be set. All five values are replaced together, so one that is
    // not sent ends up undefined.
    Object.assign(sensorOf(user, id).sos ?? refuse('该设备不支持参数设置'), { phone1, phone2, phone3, button1, button2 })
  },

  'POST customer/elderlyPushlog/findDevicePushLogPage': ({ user, params }) => pageOf(logOf(sensorOf(user, params.deviceId)), params),

  'GET customer/elderlyBody/getDeviceBodyData': ({ user, params }) => {
    const life = lifeOf(user)
    // The sensor is looked up first, so an unknown id is refused, while another sensor, or a user
    // without a life, gets null.
    return sensorOf(user, params.deviceId).id === VITAL_SIGN_MONITOR && life ? liveValuesOf(life) : null
  },
}
