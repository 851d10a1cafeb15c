/*
 * Runs the transport behind a real command queue, with an event emitter in place of the watch and
 * fake timers in place of waiting. `run` queues a command and `notify` plays a packet from the
 * device. Besides the result, the tests count the `bleData` listeners, since a command has to
 * remove its own however it ends.
 */
import type { BleCommand } from '.'
import { EventEmitter } from 'node:events'
import { beforeEach, expect, it, vi } from 'vitest'
import { BleCommandTransport, CancellationToken, DeviceCommandQueue } from '.'

/**
 * The async form lets promise callbacks run between timers, which the queue and the transport
 * depend on.
 */
const pass = vi.advanceTimersByTimeAsync

const HISTORY: BleCommand = {
  instruction: '55 00',
  waitResponse: true,
  // A packet that starts with 55 belongs to the command, and one that also ends with FF completes
  // it. '13 FF' therefore does neither.
  matchResponse: ({ hexValue }) => hexValue.startsWith('55'),
  isComplete: ({ hexValue }) => hexValue.endsWith('FF'),
  parseResponse: ({ hexValue }) => `ended by ${hexValue}`,
}

function setUp() {
  const device = Object.assign(new EventEmitter(), { readData: vi.fn(), writeData: vi.fn() })
  const transport = new BleCommandTransport(device)
  // The context is spread last, so that its fields win over those of the command.
  const queue = new DeviceCommandQueue<BleCommand>({ executor: (command, context) => transport.execute({ ...command, ...context }) })
  return {
    device,
    transport,
    // A failure becomes its message, so that results and errors can be compared in the same way.
    run: (command: BleCommand) => queue.enqueue({ command }).catch(error => error.message),
    notify: (hexValue: string) => device.emit('bleData', { hexValue }),
  }
}

type Bench = ReturnType<typeof setUp>

beforeEach(() => void vi.useFakeTimers())

it('collects the matching answers, also one that overtakes the write, for as long as they keep coming', async () => {
  const { device, run, notify } = setUp()
  const answers: string[] = []
  // Emits inside the write itself, so the answer arrives before the write has returned.
  device.writeData.mockImplementation(() => notify('55 01'))
  const result = run({ ...HISTORY, onResponse: ({ hexValue }) => answers.push(hexValue) })
  // '55 FF' comes after 18 seconds, beyond the 10 in which the silent command below times out:
  // each matching packet must have restarted the limit. '55 03' comes after the end and is not
  // collected.
  for (const packet of ['55 02', '55 FF', '55 03']) {
    await pass(9000)
    notify('13 FF')
    notify(packet)
  }
  expect([await result, answers, device.listenerCount('bleData')]).toEqual(['ended by 55 FF', ['55 01', '55 02', '55 FF'], 0])
})

it('gives null when no answer is awaited, and reads in place of writing when asked to', async () => {
  const { device, run } = setUp()
  expect([await run({ instruction: '61' }), await run({ type: 'read', serviceId: '180F', characteristicId: '2A19' })]).toEqual([null, null])
  // The command sets neither `chunked` nor `chunkSize`; false and 20 are the transport's defaults.
  expect(device.writeData.mock.calls).toEqual([[{ hexValue: '61', chunked: false, chunkSize: 20 }]])
  expect(device.readData.mock.calls).toEqual([[{ serviceId: '180F', characteristicId: '2A19' }]])
})

function throwing(message: string) {
  return () => {
    throw new Error(message)
  }
}

it.each<[string, (bench: Bench) => unknown]>([
  ['refused later', () => Promise.reject(new Error('refused later'))],
  ['refused at once', throwing('refused at once')],
  ['unreadable', ({ notify }) => notify('55 FF')],
  ['设备命令传输器已销毁', ({ transport }) => transport.destroy()],
  // The packets of other commands don't keep this one alive.
  ['设备指令执行超时', ({ notify }) => setInterval(notify, 1000, '13 55')],
])('fails with "%s" and stops listening', async (message, onWrite) => {
  const bench = setUp()
  bench.device.writeData.mockImplementation(() => onWrite(bench))
  // Every case gets this parser, but only the one that answers '55 FF' reaches it.
  const result = bench.run({ ...HISTORY, parseResponse: throwing('unreadable') })
  // Only the last case needs the full time; the others have failed long before.
  await pass(10_000)
  expect([await result, bench.device.listenerCount('bleData')]).toEqual([message, 0])
})

it('writes nothing for a command that is cancelled already', async () => {
  const { device, transport } = setUp()
  const cancellationToken = new CancellationToken()
  // Cancelled before `execute` runs, so the transport has to give up between adding its listener
  // and sending. The last check covers both: no write and no listener left.
  cancellationToken.cancel()
  await expect(transport.execute({ ...HISTORY, cancellationToken })).rejects.toThrow('设备命令传输已取消')
  expect([device.writeData.mock.calls, device.listenerCount('bleData')]).toEqual([[], 0])
})
