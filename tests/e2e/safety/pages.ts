/*
 * Holds the queries for opening the pages about safe areas and alarms.
 */
import type { PageLines } from '~tests/pages'

/**
 * The alarm lies 0.0094° east of the centre, roughly 900 m at this latitude and so well outside
 * the radius of 500.
 */
const exit = { id: 1, alarmTime: '2026-06-17 10:00:00', alarmAddress: '浙江省杭州市西湖区文三路190号', alarmLng: 120.1692, alarmLat: 30.2712, centerLng: 120.1598, centerLat: 30.2718, radius: 500 }

export default {
  'package-mine/pages/area-setting-page/index': { query: { targetUserId: 1001 } },
  'package-mine/pages/out-records/index': { query: { targetUserId: 1001 } },
  'package-mine/pages/location-page/index': { query: { records: exit } },
  'package-mine/pages/area-fall-setting/view-location': { query: { alarmLng: exit.alarmLng, alarmLat: exit.alarmLat, alarmAddress: exit.alarmAddress } },
} satisfies PageLines
