// Which family a scale belongs to, and what it tells of itself before anyone connects it.
import type { ScaleNativeDevice } from '../api/device'
import { byteToHex, word16 } from './bytes'
import { fullUuid } from './uuids'

type Advertisement = Pick<ScaleNativeDevice, 'bluetoothName' | 'manufacturer' | 'services'>

const OTHER_DEVICES = ['VE-KS', 'VI-ZU2', 'VI-ZU', 'VE-Thermo', 'VE-Hem', 'VE-HT', 'VE-Tape']
/** From this size on, an advertisement is that of a scale which knows its users. */
const WSP_SIZE = 17

export function offersService({ services }: Advertisement, ...anyOf: string[]) {
  const wanted = anyOf.map(fullUuid)
  return services.some(uuid => wanted.includes(fullUuid(uuid)))
}

const hasVendorMark = ({ manufacturer }: Advertisement) => manufacturer[0] === 0xFF && manufacturer[1] === 0xFF

/** What most families have in common. Each adds a test of its own flag bytes. */
export function isCommonScaleAdvertisement(device: Advertisement) {
  const { manufacturer, bluetoothName } = device
  const isSmallScale = manufacturer.length < WSP_SIZE && offersService(device, '181D') && ['VE-Vadiz', 'RE-Darov1'].includes(bluetoothName)
  return (offersService(device, 'FFE0', 'FFF0') || isSmallScale) && manufacturer.length >= 10 && hasVendorMark(device) && !OTHER_DEVICES.includes(bluetoothName)
}

export function isWspCommonRuleTargetDevice(device: Advertisement) {
  return device.manufacturer.length >= WSP_SIZE && hasVendorMark(device) && offersService(device, '181D', 'FFA0')
}

/** 0 is no height-weight scale. Of the other two, the second tells no address. */
export function heightWeightAdvertVariant({ bluetoothName, manufacturer }: Advertisement) {
  if (bluetoothName === 'VI-ZU' && manufacturer.length >= 14 && [0x50, 0x53].includes(manufacturer[manufacturer.length - 1]))
    return 1
  return bluetoothName.startsWith('K12H') ? 2 : 0
}

/** Four digits. */
export const modelIdOf = (manufacturer: number[]) => byteToHex(manufacturer[2]) + byteToHex(manufacturer[3])

export const macOf = (bytes: number[]) => bytes.map(byteToHex).join(':')

/** Most scales send their address backwards: its last byte stands at `from`. */
export const macBackwardsFrom = (manufacturer: number[], from: number) => macOf(manufacturer.slice(from, from + 6).reverse())

/** What the scales with Bluetooth and Wi-Fi tell of themselves. */
export function dualModeFieldsOf({ manufacturer }: Advertisement) {
  const [, , , , totalUserCount, registerUserCount, offlineDataCount, firmwareVersion, scaleVersion, wifiVersion, scaleInfoByte] = manufacturer
  return {
    modelId: modelIdOf(manufacturer),
    mac: macBackwardsFrom(manufacturer, 11),
    totalUserCount,
    registerUserCount,
    offlineDataCount,
    firmwareVersion,
    scaleVersion,
    wifiVersion,
    scaleInfoByte,
    hardVersion: word16(manufacturer[17] ?? 0, manufacturer[18] ?? 0),
    isWspScale: true,
    isScreenOn: true,
  }
}

/** What the scales tell of themselves that keep their users in slots and know no Wi-Fi. */
export function slotScaleFieldsOf(manufacturer: number[]) {
  return {
    isNormalWspScale: true,
    modelId: modelIdOf(manufacturer),
    mac: macBackwardsFrom(manufacturer, 7),
    offlineDataCount: manufacturer[6],
    totalUserCount: manufacturer[14],
    registerUserCount: manufacturer[15],
  }
}

/** From 0 to 4 bars. */
export const rssiLevel = (rssi: number) => [-100, -85, -70, -55].filter(bound => rssi >= bound).length
