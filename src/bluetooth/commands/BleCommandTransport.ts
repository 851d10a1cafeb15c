import type { BleDataEvent, ReadOptions, WriteOptions } from '../ble/types'
import type { CancellationToken } from './CancellationToken'

/** What the transport needs of a driver; `CommonBle` has it all. */
interface BleCommandDevice {
  on: (name: 'bleData', listener: (packet: BleDataEvent) => void) => unknown
  off: (name: 'bleData', listener: (packet: BleDataEvent) => void) => unknown
  readData: (options: ReadOptions) => unknown
  writeData: (options: WriteOptions) => unknown
}

export interface BleCommand<Result = unknown> extends Omit<WriteOptions, 'hexValue' | 'urgent'> {
  type?: 'write' | 'read'
  /** Hex text. */
  instruction?: string
  waitResponse?: boolean
  /** Whether a packet belongs to this command at all. */
  matchResponse?: (packet: BleDataEvent) => boolean
  isComplete?: (packet: BleDataEvent) => boolean
  /** Makes the result from the packet that completed the command. */
  parseResponse?: (packet: BleDataEvent) => Result
  onResponse?: (packet: BleDataEvent) => void
}

/** So the queue's executor is `(command, context) => transport.execute({ ...command, ...context })`. */
type Execution<Result> = BleCommand<Result> & { cancellationToken?: CancellationToken, refreshTimeout?: () => void }

const DESTROYED = '设备命令传输器已销毁'

function send(device: BleCommandDevice, { type, instruction, serviceId, characteristicId, chunked = false, chunkSize = 20, writeType }: BleCommand) {
  return type === 'read'
    ? device.readData({ serviceId, characteristicId })
    : device.writeData({ hexValue: instruction, serviceId, characteristicId, chunked, chunkSize, writeType })
}

/** Sends a command as raw bytes and picks its answers out of the watch's notifications. */
export class BleCommandTransport {
  private device?: BleCommandDevice
  private readonly cancellers = new Set<(reason?: string) => void>()

  constructor(device: BleCommandDevice) {
    this.device = device
  }

  /** Resolves with the parsed answer, or with null when none is awaited. */
  execute<Result = BleDataEvent>(command: Execution<Result>) {
    const { device, cancellers } = this
    if (!device)
      return Promise.reject(new Error(DESTROYED))

    return new Promise<Result | null>((resolve, reject) => {
      let leaveToken: (() => void) | undefined

      function end(settle: () => void) {
        if (!cancellers.delete(cancel))
          return
        if (command.waitResponse)
          device!.off('bleData', onPacket)
        leaveToken?.()
        settle()
      }

      function fail(error: unknown) {
        end(() => reject(error))
      }

      function cancel(reason?: string) {
        fail(new Error(reason || '设备命令传输已取消'))
      }

      function onPacket(packet: BleDataEvent) {
        try {
          if (!cancellers.has(cancel) || (command.matchResponse && !command.matchResponse(packet)))
            return
          command.refreshTimeout?.()
          command.onResponse?.(packet)
          if (command.isComplete && !command.isComplete(packet))
            return
          const result = command.parseResponse ? command.parseResponse(packet) : packet as Result
          end(() => resolve(result))
        }
        catch (error) {
          fail(error)
        }
      }

      cancellers.add(cancel)
      // Before sending: the answer can overtake the confirmation of the write.
      if (command.waitResponse)
        device.on('bleData', onPacket)
      leaveToken = command.cancellationToken?.onCancel(cancel)
      if (cancellers.has(cancel))
        new Promise(sent => sent(send(device, command))).then(() => command.waitResponse || end(() => resolve(null)), fail)
    })
  }

  destroy() {
    this.cancellers.forEach(cancel => cancel(DESTROYED))
    this.device = undefined
  }
}
