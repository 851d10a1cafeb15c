// Two failures of a connection need the user's hand; each has a page that tells him what to do.
import { appCache } from '@/utils/cache'
import { buildUrl, openPage } from '@/utils/route'
import { bluetoothLogger } from '../logger'
import { isWithin } from './isWithin'

const NOT_PAIRED = 20901
const HELD_BY_SYSTEM = 20902
/** The watch reconnects by itself every few seconds, which must not drag the user back to a page he has left. */
const COOL_DOWN_MS = 60_000

const openedAt = new Map<string, number>()

function open(path: string, query: object) {
  if (`/${getCurrentPages().slice(-1)[0]?.route}` === path)
    return
  const url = buildUrl(path, query)
  if (isWithin(COOL_DOWN_MS, openedAt.get(url) ?? 0))
    return void bluetoothLogger.log('配对/忽略引导页跳转冷却中，跳过本次跳转', { url })
  openedAt.set(url, Date.now())
  openPage(path, query)
}

function modelOf(deviceName: string, deviceType?: string) {
  const isH9D20 = [deviceType, (appCache.get('user-info') || {}).deviceType].includes('HUAWEI-H9D20') || deviceName.toUpperCase().includes('H9D20')
  return isH9D20 ? 'HUAWEI-H9D20' : 'HUAWEI_10'
}

/** False for a failure that has no such page. */
export function guideAfterFailure(code: number | undefined, deviceName: string, deviceType?: string) {
  if (code === NOT_PAIRED)
    open('/package-mine/pages/device-pair/index', { deviceName, isBind: false })
  if (code === HELD_BY_SYSTEM)
    open('/package-mine/pages/device-ignore/index', { deviceName, deviceType: modelOf(deviceName, deviceType) })
  return code === NOT_PAIRED || code === HELD_BY_SYSTEM
}
