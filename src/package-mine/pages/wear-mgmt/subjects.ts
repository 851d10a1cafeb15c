// What the lists and pages of all watches call the same thing, and the icon by which the user knows it again.

export interface Subject {
  /**
   * More than a caption: `useBluetoothFeatures` keeps a row's state under its label, so two rows
   * of one list must not share a label, or they would share a state.
   */
  label: string
  icon: string
  /**
   * One of the constants below.
   */
  tint: string
}

/**
 * The constants are named by hue and their values by meaning, so a subject picks a colour here and
 * not a class name.
 */
const teal = 'tint-accent'
const green = 'tint-good'
const amber = 'tint-caution'
const coral = 'tint-danger'
const blue = 'tint-low'

/**
 * `satisfies` checks every entry but keeps the exact keys, so a mistyped subject doesn't compile.
 * The tables spread an entry and may then replace its label, as the goal's is in some lists; the
 * entry itself stays as it is.
 */
export const subjects = {
  // The watch itself
  screen: { label: '屏幕与显示', icon: 'i-tabler-device-watch', tint: teal },
  raiseWrist: { label: '抬腕亮屏', icon: 'i-tabler-hand-move', tint: teal },
  screenOff: { label: '自动熄屏', icon: 'i-tabler-clock-pause', tint: teal },
  clock: { label: '时间显示制度', icon: 'i-tabler-clock', tint: teal },
  brightness: { label: '屏幕亮度', icon: 'i-tabler-sun', tint: amber },
  sync: { label: '同步数据', icon: 'i-tabler-refresh', tint: teal },
  upgrade: { label: '在线升级', icon: 'i-tabler-cloud-download', tint: teal },
  deviceInfo: { label: '设备信息', icon: 'i-tabler-info-circle', tint: teal },

  // Reminders and goals
  alarm: { label: '智能闹钟', icon: 'i-tabler-alarm', tint: teal },
  sedentary: { label: '久坐提醒', icon: 'i-tabler-armchair', tint: green },
  drinking: { label: '喝水提醒', icon: 'i-tabler-droplet', tint: blue },
  medication: { label: '用药提醒', icon: 'i-tabler-pill', tint: amber },
  goal: { label: '运动目标', icon: 'i-tabler-run', tint: green },
  disturb: { label: '勿扰模式', icon: 'i-tabler-bell-off', tint: teal },

  // Warnings
  heartRate: { label: '心率预警', icon: 'i-tabler-heartbeat', tint: coral },
  bloodOxygen: { label: '血氧预警', icon: 'i-tabler-lungs', tint: blue },
  temperature: { label: '体温预警', icon: 'i-tabler-temperature', tint: amber },
  apnoea: { label: '睡眠呼吸暂停监测', icon: 'i-tabler-zzz', tint: blue },
  sms: { label: '预警短信', icon: 'i-tabler-message-exclamation', tint: coral },
  safeArea: { label: '安全区域设置', icon: 'i-tabler-map-shield', tint: green },
  fall: { label: '跌倒告警', icon: 'i-tabler-fall', tint: coral },
} satisfies Record<string, Subject>
