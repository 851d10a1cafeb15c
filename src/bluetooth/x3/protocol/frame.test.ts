/*
 * Checks how X3 frames are built, acknowledged and read back, mostly against complete frames in
 * hex. The sequence counter is module state shared by the tests, so it is reset before each one
 * and the expected frames can state their numbers.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { hexToBytes } from '@/bluetooth/hex'
import { describeX3Command } from './descriptions'
import { buildX3Ack, buildX3Frame, inspectX3Ack, readX3GroupWord, readX3Header, toX3Bytes, verifyX3Crc, x3Crc16, x3FrameSequence } from './frame'

/**
 * Length 5, CRC C09D, sequence 0, then group 5, id 1 and a value of length 0.
 */
const REQUEST = 'AB 00 00 05 C0 9D 00 00 05 00 01 00 00'
const l2Package = Uint8Array.of(5, 0, 1, 0, 0)
const received = (hex: string) => ({ value: hexToBytes(hex).buffer })

beforeEach(() => {
  x3FrameSequence.next = 0
})

describe('building a frame', () => {
  it('uses CRC-16/ARC', () => {
    // The input is the ASCII text 123456789, the customary check string for CRCs.
    expect(x3Crc16(hexToBytes('31 32 33 34 35 36 37 38 39'))).toBe(0xBB3D)
  })

  it('numbers the frames, and starts again after 65535', () => {
    expect(buildX3Frame({ l2Package })).toBe(REQUEST)
    // The flags add up as 40 + 20 + 0F = 6F. An empty payload has CRC 0, and the sequence is 1
    // because the frame before took 0.
    expect(buildX3Frame({ l2Package: new Uint8Array(), dataNoAck: 1, errFlag: 1, version: 15 })).toBe('AB 6F 00 00 00 00 00 01')
    x3FrameSequence.next = 65535
    // The CRC is still C09D, since it covers the payload and not the sequence.
    expect(buildX3Frame({ l2Package })).toBe('AB 00 00 05 C0 9D FF FF 05 00 01 00 00')
    expect(buildX3Frame({ l2Package })).toBe(REQUEST)
  })

  it('acknowledges with the version and sequence of the frame; only sequence 0 uses up a number', () => {
    x3FrameSequence.next = 7
    // From the flags 43 only the version 3 is kept; with the acknowledgement bit 10 that makes 13.
    expect(buildX3Ack(received('AB 43 00 05 C0 9D 12 34 05 00 01 00 00'))).toBe('AB 13 00 00 00 00 12 34')
    expect(x3FrameSequence.next).toBe(7)
    expect(buildX3Ack(received(REQUEST))).toBe('AB 10 00 00 00 00 00 00')
    expect(x3FrameSequence.next).toBe(8)
  })

  it.each<[any, string]>([
    [undefined, 'l2Package参数不能为空'],
    [{ l2Package: [5] }, 'l2Package必须是Uint8Array类型'],
    [{ l2Package, errFlag: 2, ackFlag: 2 }, 'errFlag必须是0或1'],
    [{ l2Package, version: 16 }, 'version必须在0-15之间'],
  ])('refuses %j', (options, message) => {
    expect(() => buildX3Frame(options)).toThrow(message)
    // A refused frame must not use up a number. The case with two wrong flags also fixes the order
    // of the checks.
    expect(x3FrameSequence.next).toBe(0)
  })
})

describe('reading a frame', () => {
  it.each([
    [REQUEST, 5, 1, '请求数据'],
    ['AB 10 00 00 00 00 00 07', 0, 0, 'ACK 包'],
    ['00 55', 0, 1, '电量查询'],
    ['AB 00 00 05 00 00 00 00 58 00 63 00 00', 88, 99, '未知数据类型'],
    ['AB 00 00 05 00 00 00 00 09 00 01 00 00', 9, 1, '未知指令'],
    ['AB 00 00 05 C0', '', '', '未知指令'],
  ])('%s is %s/%s', (frame, command, dataType, description) => {
    // Two bytes are taken for a battery answer and eight for an acknowledgement, by length alone.
    expect(readX3Header(frame)).toEqual({ command, dataType })
    expect(describeX3Command(frame)).toBe(description)
  })

  it.each([
    ['AB 10 00 00 00 00 01 07', { isAck: true, ackType: 'success', sequenceId: 263 }],
    ['AB 30 00 00 00 00 00 07', { isAck: true, ackType: 'error' }],
    [REQUEST, { isAck: false, ackType: 'none', error: '' }],
    ['0C 10 00 00 00 00 00 07', { isAck: false, error: 'L1 协议头 Magic 标识错误（实际 0x0c，要求 0xAB）' }],
    ['AB 10', { isAck: false, error: '数据长度不足（实际 2 字节，至少需要 8 字节）' }],
  ])('tells whether %s is an acknowledgement', (frame, expected) => {
    // A partial match, so the cases list only the fields that matter to them. 01 07 is sequence
    // 263, and 30 is the acknowledgement bit with the error bit.
    expect(inspectX3Ack(frame)).toMatchObject(expected)
  })

  it('checks the CRC over the stated length only', () => {
    // The header states 5 bytes of payload, so the check ends at byte 13 and ignores EE.
    expect(verifyX3Crc(`${REQUEST} EE`)).toBe(true)
    expect(verifyX3Crc(REQUEST.replace('05 00 01', '05 00 02'))).toBe(false)
    // Cutting the last byte leaves 12 of 13, which throws and does not count as a mere mismatch.
    expect(() => verifyX3Crc(REQUEST.slice(0, -3))).toThrow()
  })

  it('reads the group word from text, bytes or a buffer', () => {
    // The acknowledgement ends before the group, and its missing bytes read as 0.
    expect([REQUEST, hexToBytes(REQUEST), received(REQUEST).value, 'AB 10 00 00 00 00 00 07'].map(readX3GroupWord)).toEqual([0x0500, 0x0500, 0x0500, 0])
    expect(() => readX3GroupWord('AB')).toThrow('实际 1 字节')
    expect(() => toX3Bytes([1] as any)).toThrow('无效的输入类型')
  })
})
