import type { WarningRecord } from '@/domain/safety/guarding'
import { AlarmType } from '@/domain/safety/guarding'

/** Where the list of fence exits and that of falls differ. */
export interface AlarmKind {
  type: AlarmType
  /** Opened for no one, it shows the user's own. */
  isOwnByDefault: boolean
  opensOnToday: boolean
  /** The day filter can be taken away again. */
  canClearDay: boolean
  /** What the back end wants to read when all days are asked for. */
  everyDay: '' | null
  askForDay: string
  titleOf: (record: WarningRecord) => string
  emptyText: string
  endText: string
  /** The page that shows one on the map, with its query. */
  placeOf: (record: WarningRecord) => [path: string, query: object]
}

export const fenceExits: AlarmKind = {
  type: AlarmType.FenceExit,
  isOwnByDefault: false,
  opensOnToday: true,
  canClearDay: true,
  everyDay: '',
  askForDay: '请选择日期时间',
  titleOf: () => '离开安全区域-告警',
  emptyText: '暂无越界记录',
  endText: '没有更多了',
  placeOf: records => ['/package-mine/pages/location-page/index', { records }],
}

export const falls: AlarmKind = {
  type: AlarmType.Fall,
  isOwnByDefault: true,
  opensOnToday: false,
  canClearDay: false,
  everyDay: null,
  askForDay: '请选择时间',
  titleOf: ({ alarmTypeDesc }) => alarmTypeDesc || '跌倒告警',
  emptyText: '暂无告警记录',
  endText: '已加载全部',
  placeOf: ({ alarmLng, alarmLat, alarmAddress, centerLng, centerLat, radius, fenceName }) =>
    ['/package-mine/pages/area-fall-setting/view-location', { alarmLng, alarmLat, alarmAddress, centerLng, centerLat, radius, fenceName }],
}
