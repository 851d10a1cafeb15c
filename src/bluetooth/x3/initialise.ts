/*
 * Brings a newly connected X3 into use, one awaited step after another: read the battery, set the
 * clock, log in, send the user's profile. A step that throws stops the ones after it, so the
 * profile is not sent to a watch that refused the login.
 */
import type { BleDataEvent } from '../ble/types'
import type { BleCommand } from '../commands'
import type { InitRun } from '../driver/options'
import { isMale } from '@/domain/account/user'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { settleOnAndroid } from '../driver/bleDriver'
import { bluetoothLogger } from '../logger'
import { firstAnswer } from './notifications'
import { buildX3Packet, LoginMode } from './protocol/builders'
import { BATTERY_LEVEL } from './protocol/characteristics'
import { parseX3Packet } from './protocol/parsers'
import { X3Login } from './protocol/records'

/** A watch that was last used with another account asks once for the binding to be confirmed. */
async function login({ execute }: InitRun<BleCommand>, userId: number | string) {
  // True for a login, false when the watch wants the binding confirmed. Other results, including
  // an answer that can't be parsed, are thrown.
  async function isAccepted(name: string, mode: number) {
    const answer = await execute<BleDataEvent>({ name, instruction: buildX3Packet('login', userId, mode), isComplete: firstAnswer })
    const result = parseX3Packet('parseLoginResult', answer.value)
    if (result?.loginResult !== X3Login.SUCCEEDED && result?.loginResult !== X3Login.NEEDS_REBINDING) {
      bluetoothLogger.error('登录设备失败或返回未知结果', { responseLength: answer.hexValue.length })
      throw result
    }
    return result.loginResult === X3Login.SUCCEEDED
  }

  bluetoothLogger.log('开始登录设备')
  if (!await isAccepted('登录设备', LoginMode.LOGIN)) {
    bluetoothLogger.warn('登录设备需要二次绑定')
    bluetoothLogger.log('开始发送重新绑定指令')
    // A second request for rebinding ends in an error, so the exchange can't loop.
    if (!await isAccepted('重新绑定设备', LoginMode.REBIND))
      throw new Error('登录设备失败')
  }
  bluetoothLogger.success('登录设备成功')
}

export async function initialiseX3(run: InitRun<BleCommand>) {
  const { sex, age, height, weight } = appCache.get('user-info') || {}
  await settleOnAndroid(run)

  const battery = await run.execute<BleDataEvent>({ name: '查询设备电量', type: 'read', ...BATTERY_LEVEL, isComplete: firstAnswer })
  // The level arrives as hex text: 64 gives 100, and text that is no number gives 0.
  run.setPowerLevel(Number.parseInt(battery.hexValue, 16) || 0)
  // Without isComplete the command doesn't wait for an answer, here and for the profile.
  await run.execute({ name: '同步设备时间', instruction: buildX3Packet('setTime') })
  await login(run, storage.get('user-id') ?? '')
  // A missing or zero height or weight becomes undefined, which lets the builder's defaults of 170
  // and 65 apply. The age has no default there, so it gets one here.
  const user = { gender: isMale(sex) ? 1 : 0, age: Number(age) || 25, height: Number(height) || undefined, weight: Number(weight) || undefined }
  await run.execute({ name: '同步设备用户信息', instruction: buildX3Packet('setUserInfo', user) })
}
