// What the driver says to the watch on every new link.
import type { InitRun } from '../driver/options'
import type { VeepooChannel, VeepooRequest } from './VeepooCommandTransport'
import type { WeatherInfo } from '@/domain/watch/weather'
import type { VeepooNotification } from '#phone/veepoo'
import { appCache } from '@/utils/cache'
import { bluetoothLogger } from '../logger'
import { isPasswordCheckAnswer, isPasswordCheckPassed, isSettingSaved, ofType } from './answers'
import { bodyData } from './commands'
import { exchange } from './settings'

/**
 * Fixes the request type, so that the steps below can use the general init run with Veepoo
 * commands.
 */
type Run = InitRun<VeepooRequest>

const PAUSE_AFTER_HANDOVER_MS = 500
const PAUSE_AFTER_HANDSHAKE_MS = 150

/** Gives the link to the SDK and has it prove itself to the watch. Resolves with the id under which the SDK knows the link. */
export async function runSdkHandshake({ link, execute, wait }: Run, contextDeviceId: string, subscribe: () => void) {
  const { bluetooth: mac, watchName: name } = appCache.get('user-info') || {}
  // The id of the live link comes first, then the caller's, and the cached address last. An empty
  // string is passed over like a missing id.
  const deviceId = link?.deviceId || contextDeviceId || mac
  bluetoothLogger.log('SDK 握手设备标识解析完成', { connectionDeviceId: link?.deviceId, contextDeviceId, cachedBluetooth: mac, macId: mac, resolvedDeviceId: deviceId })
  if (!deviceId)
    throw new Error('维亿魄 SDK 握手失败：deviceId 为空')

  const response = await execute({ instruction: 'handover_service', name: 'SDK服务交接', params: { deviceId, mac, name } })
  bluetoothLogger.success('SDK服务交接完成', { response, deviceId, mac, name })
  // Must follow the handover and precede the password check, whose answer is picked out of the
  // notifications by matchResponse.
  subscribe()
  await wait(PAUSE_AFTER_HANDOVER_MS)

  const answer = await execute<VeepooNotification>({ instruction: 'password_check', name: '设备密钥认证', params: { isPair: false }, matchResponse: isPasswordCheckAnswer })
  if (!isPasswordCheckPassed(answer)) {
    bluetoothLogger.error('密钥认证失败', { response: answer })
    throw new Error('密钥认证失败')
  }
  bluetoothLogger.success('SDK握手及密钥认证成功')
  return deviceId
}

/**
 * The steps run one after another. A time or user info that the watch doesn't confirm rejects and
 * ends the set-up, while the battery answer has no such test.
 */
export async function setUpWatch({ execute, wait, setPowerLevel }: Run) {
  await wait(PAUSE_AFTER_HANDSHAKE_MS)
  const { content: battery } = await exchange(execute, ['get_battery', '读取设备电量', ofType('BATTERY')])
  // The percentage wins over the grade even when it is 0, because ?? passes over null and
  // undefined alone. What can't be read as a number sets the level to 0.
  setPowerLevel(Number(battery?.VPDeviceElectricPercent ?? battery?.VPDeviceElectricGrade) || 0)
  await exchange(execute, ['set_time', '同步设备时间', ofType('TIME'), ({ content }) => content?.message === '设置成功', '设备时间同步未成功'])
  await exchange(execute, ['set_user_info', '同步设备个人信息', ofType('USER_INFO'), isSettingSaved, '设备个人信息同步未成功'], { userInfo: bodyData() })
}

export async function sendWeather({ executeCommand }: VeepooChannel, weatherData: Partial<WeatherInfo>) {
  // The weather itself is sent once the watch has answered this command. The second command names
  // no answer to match.
  await executeCommand({ instruction: 'set_weather_info', name: '设置设备天气功能', matchResponse: ofType('WEATHER_INFO') })
  await executeCommand({ instruction: 'set_weather', name: '同步设备天气', params: { weatherData } })
}
