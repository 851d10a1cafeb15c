// The sensors that watch over a home. The back end holds them: the app never talks to one.
type Numeric = number | string

export interface ElderlyCarePlace {
  id: Numeric
  name: string
}

export interface ElderlyAlarmSwitch {
  key: string
  name: string
  /** 1 is on. */
  value: Numeric
}

export interface ElderlyCareDevice {
  id: Numeric
  deviceName: string
  /** Its IMEI or MAC address. */
  deviceCode: string
  mac?: string | null
  type?: Numeric | null
  /** Its purpose: see `sensorSections`. */
  groupType: number
  /** 1 is online. */
  onlineStatus?: Numeric | null
  lastOnlineTime?: string | null
  lastOfflineTime?: string | null
  warningSettingList?: ElderlyAlarmSwitch[] | null
  /** Of an SOS button, as JSON: see `sosParamsOf`. */
  paramSetting?: string | null
  battery?: Numeric | null
  signal?: Numeric | null
}

export interface ElderlyPushLog {
  deviceName: string
  createTime: string
  typeName: string
}

export type ElderlySosParams = Record<'phone1' | 'phone2' | 'phone3' | 'button1' | 'button2', string>

export type SensorAction = 'alarms' | 'live' | 'sleep' | 'sos'

/** A sensor is known by its type code or by a word of its name, so one record may match several. The first gives the picture. */
const KINDS = {
  sos: { type: 3, words: /SOS/, picture: 'sosdetail.png' },
  monitor: { type: 1, words: /生命/, picture: 'shengmdetail.png' },
  water: { type: 6, words: /水浸/, picture: 'shuijindetail.png' },
  fall: { type: 2, words: /跌倒|摔倒/, picture: 'haomidetail.png' },
  gas: { type: 4, words: /可燃|燃气/, picture: 'jiayongdetail.png' },
  smoke: { type: 5, words: /烟感/, picture: 'donglisdetail.png' },
  door: { type: undefined, words: /门磁/, picture: 'mrncidetail.png' },
}

export function sensorTraits({ deviceName, type }: Pick<ElderlyCareDevice, 'deviceName' | 'type'>) {
  const matches = Object.values(KINDS).filter(kind => kind.type === Number(type) || kind.words.test(deviceName))
  const [isMonitor, isFallDetector, isSos] = [KINDS.monitor, KINDS.fall, KINDS.sos].map(kind => matches.includes(kind))
  const actions: SensorAction[] = isMonitor ? ['alarms', 'live', 'sleep'] : isSos ? ['alarms', 'sos'] : ['alarms']
  return {
    picture: matches[0]?.picture as string | undefined,
    idKind: isMonitor || isFallDetector ? 'MAC' : matches.length ? 'IMEI' : '',
    hasMacLine: isSos,
    actions,
  }
}

export const isOnline = (device: Pick<ElderlyCareDevice, 'onlineStatus'>) => Number(device.onlineStatus) === 1

const GROUPS = [
  { groupType: 1, title: '睡眠', icon: 'shuimian.png', picture: 'shengmin.png' },
  { groupType: 2, title: '活动', icon: 'huodong.png', picture: 'haomin.png' },
  { groupType: 3, title: '求助', icon: 'qiuzhu.png', picture: 'sos.png' },
  { groupType: 4, title: '环境', icon: 'huanjing.png' },
]

function environmentPicture(name: string) {
  const pictures = [[KINDS.smoke, 'duli.png'], [KINDS.door, 'menci.png'], [KINDS.water, 'shuijin.png']] as const
  return pictures.find(([kind]) => kind.words.test(name))?.[1] ?? 'jiayongran.png'
}

/** The sensors by purpose. A purpose without any, and a sensor of an unknown one, are left out. */
export function sensorSections(devices: ElderlyCareDevice[]) {
  return GROUPS.map(({ groupType, title, icon, picture }) => ({
    title,
    icon,
    cards: devices.filter(device => device.groupType === groupType).map(device => ({ device, picture: picture ?? environmentPicture(device.deviceName) })),
  })).filter(section => section.cards.length)
}

export function alarmSwitchesOf(list: unknown): ElderlyAlarmSwitch[] {
  return Array.isArray(list) ? list.filter(Boolean).map(({ key, name, value }) => ({ key, name, value: Number(value) === 1 ? 1 : 0 })) : []
}

export const SOS_NUMBER_LENGTH = 11

/** `setting` is a parsed `paramSetting`: the three contacts and then the two function keys, each joined by commas. */
export function sosParamsOf(setting: unknown): ElderlySosParams {
  const piecesAt = (index: number) => String((Array.isArray(setting) && setting[index]?.value) || '').split(',').map(piece => piece.slice(0, SOS_NUMBER_LENGTH))
  const [phone1 = '', phone2 = '', phone3 = ''] = piecesAt(0)
  const [button1 = '', button2 = ''] = piecesAt(1)
  return { phone1, phone2, phone3, button1, button2 }
}

export function paramSettingOf({ phone1, phone2, phone3, button1, button2 }: ElderlySosParams) {
  return JSON.stringify([[phone1, phone2, phone3], [button1, button2]].map(numbers => ({ value: numbers.join(',') })))
}
