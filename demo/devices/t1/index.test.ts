// The watch alone, with frames written by hand: a mistake that it shares with the driver shows nowhere else.
import type { DeviceLink } from '../central'
import { beforeEach, expect, it, vi } from 'vitest'
import { bytesToHex, hexToBytes } from '@/bluetooth/hex'
import { FATHER } from '../../server/data/cast'
import { deviceOf, wearWatch } from '../watches'

/**
 * Every byte brings its leading space, so the result can follow a byte directly: `13${zeros(2)}
 * 13` is "13 00 00 13".
 */
const zeros = (count: number) => ' 00'.repeat(count)

/** The answers to the last of the frames. */
function write(...frames: string[]) {
  // All frames of one call go to the same device in order, so the second can read back what the
  // first has set.
  const device = deviceOf(wearWatch(FATHER, 'T1'))!
  return frames.map((frame) => {
    const answers: string[] = []
    device.onWrite!('FFF6', hexToBytes(frame), { notify: (_, bytes) => void answers.push(bytesToHex(bytes)) } as DeviceLink)
    return answers
  }).at(-1)!
}

// The clock stands still, so a time that was set is read back to the second. The history frames
// name local hours, so these cases count on a process that runs at +08:00: 15:05 is then still to
// come, and 15:04 is the latest minute with a reading.
beforeEach(() => {
  vi.useFakeTimers({ now: Date.parse('2026-05-12T15:04:05+08:00') })
})

// Sums are worked out by hand: 41+25+03+01+08+30 is A2.
it.each<[string, string[], string[]]>([
  ['a wrong sum', [`13${zeros(14)} 14`], []],
  ['the battery', [`13${zeros(14)} 13`], [`13 52${zeros(13)} 65`]],
  ['the time', [`01 25 03 01 08 30${zeros(9)} 62`, `41${zeros(14)} 41`], [`41 25 03 01 08 30${zeros(9)} A2`]],
  ['the basics', ['03 80 80 81 80 80 80 00 00 00 00 8B 83 80 81 13', `04${zeros(14)} 04`], ['04 00 00 01 00 00 00 00 00 01 00 0B 03 00 01 15']],
  ['the reminder', [`25 08 1E 12 00 41 3C 64 01${zeros(6)} 3F`, `26${zeros(14)} 26`], [`26 08 1E 12 00 41 3C 64 01${zeros(6)} 40`]],
  ['the targets', ['0B 40 1F 00 00 3C 00 05 00 2C 01 08 00 00 00 E0', `4B${zeros(14)} 4B`], ['4B 40 1F 00 00 3C 00 05 00 2C 01 08 00 00 00 20']],
  ['the apnoea switch, which asking leaves off', [`34 01${zeros(13)} 35`, `34 00 01${zeros(12)} 35`], [`34${zeros(14)} 34`]],
  ['an alarm', [`23 01 04 01 02 18 30 3E${zeros(31)} 23 FF`, `57${zeros(14)} 57`], [`57 04 00 01 00 01 02 18 30 3E${zeros(31)}`]],
  ['a read from the future', [`55 00 00 00 26 05 12 15 05${zeros(6)} AC`], ['55 FF']],
])('answers for %s', (_, frames, answers) => {
  expect(write(...frames)).toEqual(answers)
})

it('reads from a time on, but goes on only after it', () => {
  // Looks at the first notification only and cuts the minute out of each date, "02" from "26 05 12
  // 15 02 00".
  const minutesIn = ([packet]: string[]) => packet.match(/26 05 12 15 \d\d 00/g)!.map(date => date.slice(12, 14))
  expect(minutesIn(write(`55 00 00 00 26 05 12 15 02${zeros(6)} A9`))).toEqual(['02', '03', '04'])
  // The flag 02 moves the start on by a millisecond, which leaves out the record of 15:02:00
  // itself.
  expect(minutesIn(write(`55 02 00 00 26 05 12 15 02${zeros(6)} AB`))).toEqual(['03', '04'])
})
