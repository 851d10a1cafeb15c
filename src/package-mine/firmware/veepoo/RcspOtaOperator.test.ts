/*
 * Places the operator between two fakes: a connection that records what is sent, and an upgrade
 * course made of mocks. The tests play the watch by answering recorded commands or by calling the
 * callbacks that the operator has registered, then look at what reached the course or the caller.
 * Timers are faked because a lost link is reported with a delay.
 */
import type { RcspAnswerCallbacks, RcspCallbacks, RcspCommand, RcspOperation } from '#phone/rcsp'
import type { OtaCourse } from '#phone/rcspOta'
import { beforeEach, expect, it, vi } from 'vitest'
import { RcspOtaOperator } from './RcspOtaOperator'
import { advertisedAddress, nextAddress } from './reconnect'

const DEVICE = { deviceId: 'aa' }

/**
 * Each entry can be answered or failed as often as a test likes, which is how repeated and late
 * answers are imitated.
 */
let sent: { command: RcspCommand, answer: (status: number, param?: object) => void, fail: () => void }[]
let watch: RcspCallbacks
let course: Record<keyof OtaCourse, ReturnType<typeof vi.fn>>
let operator: RcspOtaOperator

beforeEach(() => {
  vi.useFakeTimers()
  sent = []
  const names = ['startOTA', 'cancelOTA', 'release', 'isOTA', 'onDeviceInit', 'onDeviceDisconnect', 'gainFileBlock', 'notifyUpgradeSize'] as const
  course = Object.fromEntries(names.map(name => [name, vi.fn()])) as typeof course
  const rcsp: RcspOperation = {
    isDeviceConnected: () => true,
    getUsingDevice: () => DEVICE,
    getDeviceInfo: () => ({ bleAddr: 'AA:BB', isSupportDoubleBackup: false, isNeedBootLoader: true, mandatoryUpgradeFlag: 1, receiveMtu: 20 }),
    sendRCSPCommand: (device, command, _, callbacks?: RcspAnswerCallbacks) => void sent.push({
      command,
      answer: (status, param) => callbacks!.onCmdResponse(device, { ...command, status, param }),
      fail: () => callbacks!.onError(device, -35, 'io'),
    }),
    // Keeps the registered callbacks, so that a test can speak as the watch.
    addOnRcspCallback: callbacks => void (watch = callbacks),
    removeOnRcspCallback: () => {},
  }
  operator = new RcspOtaOperator(rcsp, { setLogger() {}, createCourse: () => course as unknown as OtaCourse })
  // Fixes the device of the upgrade. Without it the operator counts as not connected and sends
  // nothing.
  operator.startOTA({} as never, {} as never)
})

const outcome = () => ({ onResult: vi.fn(), onError: vi.fn() })

it('hears one answer to a command, the first', () => {
  const [done, refused] = [outcome(), outcome()]
  operator.enterUpdateMode(done)
  operator.exitUpdateMode(refused)
  sent[0].answer(0, { result: 0 })
  sent[0].answer(0, { result: 1 })
  sent[0].fail()
  expect([done.onResult.mock.calls, done.onError.mock.calls]).toEqual([[[0]], []])
  // A status other than success becomes an error, and the good answer after it no longer counts.
  sent[1].answer(3)
  sent[1].answer(0, { result: 0 })
  expect([refused.onResult.mock.calls, refused.onError.mock.calls]).toEqual([[], [[-65, 'exitUpdateMode:设备返回错误状态 3']]])
})

it('asks for the result once at a time, and never again once it is complete', () => {
  const result = outcome()
  operator.queryUpdateResult(result)
  operator.queryUpdateResult(result)
  expect(sent).toHaveLength(1)
  // A failed query frees the way for the next one, so the third call is sent. Result 0 then
  // completes the upgrade and the fourth is not, which leaves two commands.
  sent[0].fail()
  operator.queryUpdateResult(result)
  sent[1].answer(0, { result: 0 })
  operator.queryUpdateResult(result)
  expect([sent.length, result.onResult.mock.calls.length, operator.isComplete]).toEqual([2, 1, true])
})

it('answers the watch\'s own requests', () => {
  const ask = (name: RcspCommand['name'], param = {}) => watch.onRcspCommand!(DEVICE, { name, sn: 7, param })
  const give = (offset: number, length: number, size: number) => operator.receiveFileBlock(offset, length, new Uint8Array(size), outcome())
  ask('CMD_OTA_SEND_FIRMWARE_UPDATE_BLOCK', { offset: 100, len: 200 })
  ask('CMD_OTA_SEND_FIRMWARE_UPDATE_BLOCK', { offset: 0, len: 0 })
  expect(course.gainFileBlock.mock.calls).toEqual([[100, 200], [0, 0]])
  // No request has the length 201, so this block is dropped and nothing is sent.
  give(100, 201, 1)
  // An empty block for 200 bytes at offset 100 is answered with status 7, while the empty one for
  // 0 and 0 below gets status 0.
  give(100, 200, 0)
  give(0, 0, 0)
  // The first 7 is the sequence number taken over from the request; the last value is the status.
  expect(sent.map(({ command }) => [command.sn, command.isResponse, command.status])).toEqual([[7, true, 7], [7, true, 0]])

  ask('CMD_ADV_DEVICE_NOTIFY')
  // The watch may repeat its notice, but is told to stop only once.
  ask('CMD_ADV_DEVICE_NOTIFY')
  expect(sent.slice(2).map(({ command }) => command.name)).toEqual(['CMD_ADV_NOTIFY_SETTINGS'])
})

it.each([true, false])('tells of a lost link while the upgrade runs: %s', (isRunning) => {
  course.isOTA.mockReturnValue(isRunning)
  watch.onConnectStateChange!(DEVICE, 0)
  // Exactly the delay after which the operator asks whether the course is still running.
  vi.advanceTimersByTime(200)
  expect(course.onDeviceDisconnect).toHaveBeenCalledTimes(isRunning ? 1 : 0)
})

it('knows the address under which a watch returns', () => {
  // The address counts up by one with a carry, so EE:FF becomes EF:00, and the highest address
  // wraps to zero.
  expect(['AA:BB:CC:DD:EE:FF', 'FF:FF:FF:FF:FF:FF', '00:00:00:00:00:01'].map(nextAddress)).toEqual(['AA:BB:CC:DD:EF:00', '00:00:00:00:00:00', '00:00:00:00:00:02'])
  const advertisement = (...bytes: number[]) => advertisedAddress(Uint8Array.from(bytes).buffer)
  // The six bytes 1, 2, 3, 4, 5 and AF come back in reverse order and the 9 after them is ignored.
  // With a single F8 in front there is no address.
  expect(advertisement(0x01, 0xF8, 0xF8, 1, 2, 3, 4, 5, 0xAF, 9)).toBe('AF:05:04:03:02:01')
  expect(advertisement(0xF8, 1, 2, 3, 4, 5, 6)).toBe('')
})
