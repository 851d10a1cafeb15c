import type { CancellationToken, CommandScope, ScopeOptions } from '../commands'
import type { ExecuteOptions } from '../driver/options'
import type { AnswerTest } from './answers'
import type { VeepooCommand } from './commands'
import type { VeepooNotification } from '#phone/veepoo'

export interface VeepooRequest {
  instruction: VeepooCommand
  params?: object
  /** Without this and `isComplete`, the command is done when it is sent. */
  matchResponse?: AnswerTest
  isComplete?: AnswerTest
  onResponse?: (notification: VeepooNotification) => void
}

/** What the settings, the ECG and the report need of their driver. */
export interface VeepooChannel {
  deviceType: string
  executeCommand: <Result = VeepooNotification>(options: ExecuteOptions<VeepooRequest>) => Promise<Result>
  createCommandScope: (options: ScopeOptions) => CommandScope
  /** Returns the function that ends the listening. */
  onNotification: (listener: (notification: VeepooNotification) => void) => () => void
}

interface Sender extends Pick<VeepooChannel, 'onNotification'> {
  sendPacket: (instruction: VeepooCommand, params?: object) => unknown
}

/** Hands a command to the SDK and picks its answer out of the notifications. */
export class VeepooCommandTransport {
  constructor(private manager: Sender | undefined) {}

  /** Resolves with the notification that completes the answer or, when none is awaited, with what the sending gave. */
  execute(request: VeepooRequest & { cancellationToken?: CancellationToken, refreshTimeout?: () => void }) {
    const { instruction, params, matchResponse, isComplete, onResponse, cancellationToken, refreshTimeout } = request
    const waitsForAnswer = !!(matchResponse || isComplete)
    const { manager } = this

    return new Promise((resolve, reject) => {
      const cleanUps: (() => void)[] = []
      let isSettled = false
      const settle = (how: (outcome: unknown) => void) => (outcome: unknown) => {
        isSettled = true
        cleanUps.splice(0).forEach(cleanUp => cleanUp())
        how(outcome)
      }
      const [succeed, fail] = [settle(resolve), settle(reject)]

      function hear(notification: VeepooNotification) {
        try {
          if (matchResponse && !matchResponse(notification))
            return
          refreshTimeout?.()
          const isLast = isComplete?.(notification) ?? true
          onResponse?.(notification)
          if (isLast)
            succeed(notification)
        }
        catch (error) {
          fail(error)
        }
      }

      if (cancellationToken)
        cleanUps.push(cancellationToken.onCancel(reason => fail(new Error(reason || '设备命令传输已取消'))))
      if (isSettled)
        return
      if (!manager)
        return fail(new Error('设备命令传输器已销毁'))
      // Before sending: the SDK may answer from inside the call.
      if (waitsForAnswer)
        cleanUps.push(manager.onNotification(hear))
      new Promise(sent => sent(manager.sendPacket(instruction, params))).then(sent => waitsForAnswer || succeed(sent), fail)
    })
  }

  /** A running command is ended by the queue, which is destroyed first. */
  destroy() {
    this.manager = undefined
  }
}
