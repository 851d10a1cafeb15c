// One read of one slice. Each gives what is to be uploaded, or nothing when the watch has no data for it.
import type { HuaweiCommand } from '../HuaweiCommandTransport'
import type { HuaweiDataType } from './dataTypes'
import type { ExecuteOptions } from '@/bluetooth/driver/options'
import type { HuaweiKitResult } from '#phone/huaweiWear'
import { bluetoothLogger } from '@/bluetooth/logger'
import { isAbortError } from '@/bluetooth/report'
import { ensureSucceeded } from '../HuaweiCommandTransport'
import { errorCodesOf, isRecord } from './failures'

/** Calls the slice's method of the kit. */
type Ask = <Result = HuaweiKitResult>(options: Omit<ExecuteOptions<HuaweiCommand>, 'method'>) => Promise<Result>

const NO_SLEEP_DATA = 144001

const hasItems = (list: unknown) => Array.isArray(list) && list.length > 0

/**
 * Gathers frames until one says 'finished' or carries no object as its message, which is how an
 * answer without data ends the read. A failed frame throws in ensureSucceeded before its content
 * is looked at.
 */
async function getHealthData(ask: Ask) {
  const frames = await ask<HuaweiKitResult<any>[]>({
    name: '获取华为健康数据',
    resultMode: 'multi-frame',
    isComplete(frame) {
      const { message } = ensureSucceeded(frame)
      return !isRecord(message) || message.funcName === 'finished'
    },
  })
  // A plain text message has no frame list and adds nothing.
  const records = frames.flatMap(({ message }) => message?.value?.data_frame_list ?? [])
  return hasItems(records) ? records : undefined
}

async function getSleepData(ask: Ask) {
  try {
    const result = await ask({ name: '获取华为睡眠数据', expectedErrorCodes: [NO_SLEEP_DATA] })
    const { message } = ensureSucceeded(result)
    // Throws the raw result so that the catch below can search it for the no-data code, just like
    // a rejected call.
    if (!isRecord(message) || message.errCode !== 0)
      throw result
    return hasItems(message.statusInDayArr) ? message : undefined
  }
  catch (failure) {
    // With the no-data code the function falls through and gives undefined, which counts as an
    // answer; other failures go on to the retry logic.
    if (!errorCodesOf(failure).includes(NO_SLEEP_DATA))
      throw failure
  }
}

async function getHistoryData(ask: Ask, { desc, dataType }: HuaweiDataType) {
  const logFields = { label: desc, taskType: dataType }
  // Cuts a trailing 数据 before adding it, so 情绪健康数据 doesn't end in it twice.
  const result = await ask({ name: `获取${desc.replace(/数据$/, '')}数据` }).catch((error) => {
    if (!isAbortError(error))
      bluetoothLogger.error('华为历史数据获取失败', { ...logFields, error })
    throw error
  })
  // Kept apart from the call above, so a rejected call isn't logged a second time as a parsing
  // failure.
  try {
    const { message } = ensureSucceeded(result)
    if (message === 'NO_DATA')
      return
    // An unknown answer is an error rather than no data, so the slice is retried and not marked as
    // done.
    if (!isRecord(message))
      throw new Error(`${desc} 返回结构异常`)
    return hasItems(message.data_list) ? message : undefined
  }
  catch (error) {
    bluetoothLogger.error('华为历史数据解析失败', { ...logFields, resultCode: result?.resultCode, error })
    throw error
  }
}

export function readSlice(type: HuaweiDataType, ask: Ask): Promise<object | undefined> {
  if (type.dataType === 'HEALTH_VITALS')
    return getHealthData(ask)
  return type.dataType === 'SLEEP' ? getSleepData(ask) : getHistoryData(ask, type)
}
