/*
 * Holds the steps that come before a weighing: finding the bound scale, checking Bluetooth and its
 * permissions, and telling the user what stands in the way. Failures come back as values rather
 * than exceptions, so the caller branches on the result instead of catching. Each outcome is
 * logged.
 */
import type { BleEnvironmentResult } from '@/bluetooth/ble/environment'
import type { BoundMeter } from '@/domain/devices/meters'
import { ApiModel } from '@/api/model'
import { checkBleEnvironment } from '@/bluetooth/ble/environment'
import { showBleEnvironmentPrompt } from '@/bluetooth/ble/environmentPrompt'
import { bluetoothLogger } from '@/bluetooth/logger'
import { MeterKind } from '@/domain/devices/meters'
import { getDeviceEnv } from '@/utils/tools/system'

/** An empty record when none is bound; nothing when the list can't be had. */
export async function findBoundScale(): Promise<Partial<BoundMeter> | undefined> {
  try {
    const { data } = await ApiModel.device.GetBindDeviceList({ deviceType: MeterKind.Scale })
    bluetoothLogger.success('体脂秤测量设备列表加载成功', data)
    // The empty record is truthy, so a caller's `!found` means only that the list could not be
    // had.
    return data?.[0] ?? {}
  }
  catch (error) {
    bluetoothLogger.error('体脂秤测量获取设备列表失败', error)
  }
}

type Environment = BleEnvironmentResult | { status: false, error: unknown }

export async function ensureBleEnvironment(): Promise<Environment> {
  const platform = getDeviceEnv().toLowerCase()
  const startedAt = Date.now()
  // A function, so that the duration is taken when the check ends, not when it begins.
  const details = () => ({ platform, durationMs: Date.now() - startedAt })
  bluetoothLogger.log('开始检查蓝牙环境与权限', { platform })
  try {
    const environment = await checkBleEnvironment()
    // A check that ends with a false status is not logged here; `tellObstacle` does that.
    if (environment.status)
      bluetoothLogger.success('蓝牙环境与权限检查通过', details())
    return environment
  }
  catch (error) {
    bluetoothLogger.error('蓝牙环境与权限检查失败', { ...details(), error })
    return { status: false, error }
  }
}

export function tellObstacle(environment: Environment) {
  // A result made from a thrown error has no `code`: it is logged below but brings up no prompt.
  if ('code' in environment)
    showBleEnvironmentPrompt({ code: environment.code, message: environment.message, funcName: 'ensureBleEnvironment' })
  bluetoothLogger.error('体脂秤测量蓝牙环境校验未通过', environment)
}
