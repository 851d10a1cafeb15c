/**
 * Lists the entries that the mine tab offers, as plain data without behaviour. `open.entry` in
 * useEntries takes one of them: an entry with a `path` opens that page once the user is signed in,
 * and one without is looked up by its `key` among the actions there. A new entry without a path
 * therefore needs an action under the same key, or its tap throws.
 */
export interface Entry {
  key: string
  label: string
  icon: string
  /** The page it opens for a signed-in user. Entries without one do more than that. */
  path?: string
}

/**
 * The key 'wear' is also what useEntries filters by, so renaming it here would bring the entry
 * back for a U32.
 */
export const functionEntries: (Entry & { tint: string })[] = [
  { key: 'devices', label: '健康物联', icon: 'i-tabler-devices-heart', tint: 'tint-accent', path: '/package-health-self/pages/device-list/index' },
  { key: 'record', label: '健康档案', icon: 'i-tabler-clipboard-heart', tint: 'tint-low' },
  { key: 'invite', label: '邀请好友', icon: 'i-tabler-user-heart', tint: 'tint-danger', path: '/setting/pages/inviteFriends/inviteFriends' },
  { key: 'wear', label: '佩戴管理', icon: 'i-tabler-device-watch-heart', tint: 'tint-good' },
]

export const menuEntries: Entry[] = [
  { key: 'order', label: '我的订单', icon: 'i-tabler-receipt', path: '/shop/pages/orderManager/orderManager' },
  { key: 'address', label: '我的地址', icon: 'i-tabler-map-pin', path: '/shop/pages/addressManager/addressManager' },
  { key: 'family', label: '我的家人', icon: 'i-tabler-home-heart', path: '/setting/pages/myFamilyRecord/myFamilyRecord' },
  { key: 'subscribe', label: '我的预约', icon: 'i-tabler-calendar-time', path: '/setting/pages/myAppointment/myAppointment' },
  { key: 'organization', label: '所属机构', icon: 'i-tabler-building-hospital' },
  { key: 'scanQr', label: '扫一扫', icon: 'i-tabler-scan' },
  { key: 'signActive', label: '签到活动', icon: 'i-tabler-calendar-check', path: '/info/pages/signActive/signActive' },
  { key: 'signRecord', label: '报名记录', icon: 'i-tabler-list-check', path: '/info/pages/signRecord/index' },
  { key: 'setting', label: '设置', icon: 'i-tabler-settings', path: '/package-mine/pages/setting/index' },
]

/**
 * Stands apart from both lists, so a loop over them does not reach it.
 */
export const messageEntry: Entry = { key: 'messages', label: '系统消息', icon: 'i-tabler-bell', path: '/chat/pages/systemMsg/systemMsg' }
