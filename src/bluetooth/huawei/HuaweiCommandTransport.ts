import type { ExecutionContext } from '../commands'
import type { ExecuteOptions } from '../driver/options'
import type { HuaweiKitResult, HuaweiWearKitByJs, WearKitCallbacks, WearKitFields, WearKitMethod } from '#phone/huaweiWear'
import { bluetoothLogger } from '../logger'

export interface HuaweiCommand {
  method: WearKitMethod
  params?: object
  resultMode?: 'single' | 'multi-frame'
  /** For several frames; without it, the last one has the `status` "finished". */
  isComplete?: (frame: HuaweiKitResult, frames: HuaweiKitResult[]) => boolean
  /** Gets the one result, or the list of frames. What it throws fails the command. */
  normalizeResult?: (result: any) => unknown
  /** Answers that come after the command's end are logged under this name. */
  readName?: string
}

/** A method with the fields that it takes. */
export type KitCall = { [Method in WearKitMethod]: { method: Method, params: WearKitFields[Method] } }[WearKitMethod]

export type ExecuteHuaweiCommand = <Result = HuaweiKitResult>(options: ExecuteOptions<HuaweiCommand>) => Promise<Result>

type Invocation = HuaweiCommand & Partial<Pick<ExecutionContext, 'cancellationToken' | 'refreshTimeout' | 'onResponse'>>

/** The kit also reports failures through `success`. */
export function ensureSucceeded<Result extends HuaweiKitResult>(result: Result) {
  if (result?.resultCode !== 0)
    throw result
  return result
}

const isFinished = (frame: object) => (frame as { status?: string } | undefined)?.status === 'finished'

/** Makes a promise of a call to the wear kit. */
export class HuaweiCommandTransport {
  constructor(private kit: HuaweiWearKitByJs | undefined) {}

  invoke({ method, params, resultMode, isComplete = isFinished, normalizeResult = result => result, readName, cancellationToken, refreshTimeout, onResponse }: Invocation) {
    return new Promise((resolve, reject) => {
      const frames: HuaweiKitResult[] = []
      let isSettled = false
      let leaveToken: (() => void) | undefined

      function settle(how: (outcome: unknown) => void, outcome: unknown) {
        isSettled = true
        leaveToken?.()
        how(outcome)
      }

      function isLate(callback: keyof WearKitCallbacks) {
        if (isSettled && readName)
          bluetoothLogger.log(`[${readName}] 已结束，忽略迟到 ${callback} 回调`)
        return isSettled
      }

      function success(frame: HuaweiKitResult) {
        if (isLate('success'))
          return
        try {
          refreshTimeout?.()
          onResponse?.(frame)
          frames.push(frame)
          if (resultMode !== 'multi-frame')
            settle(resolve, normalizeResult(frame))
          else if (isComplete(frame, frames))
            settle(resolve, normalizeResult(frames))
        }
        catch (failure) {
          settle(reject, failure)
        }
      }

      function error(failure: unknown) {
        if (!isLate('error'))
          settle(reject, failure)
      }

      leaveToken = cancellationToken?.onCancel(reason => settle(reject, new Error(reason || 'Huawei命令传输已取消')))
      if (isSettled)
        return
      try {
        if (typeof this.kit?.[method] !== 'function')
          throw new Error(`HuaweiWearKit 未提供方法：${method}`)
        this.kit[method]({ ...params, success, error } as never)
      }
      catch (failure) {
        error(failure)
      }
    })
  }

  destroy() {
    this.kit = undefined
  }
}
