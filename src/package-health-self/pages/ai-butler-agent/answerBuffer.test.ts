/*
 * Tests the answer buffer first alone, with hand-made and demo events, and then behind a real
 * `SseClient` on a simulated network. The last test runs each transport with and without
 * `TextDecoder`, cuts the byte stream at random places, and checks both the text shown and the
 * order of events.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { SseClient } from '@/package-health-self/aiButler/stream/SseClient'
import { takesAndroidPath } from '@/package-health-self/aiButler/stream/transports'
import { utf8Bytes } from '@/utils/utf8'
import { answerTo, DAMAGED_QUESTION, QUICK_QUESTIONS } from '~demo/server/aiButler/answers'
import { asGrowingEvent, asSmallEvents, endEvent } from '~demo/server/aiButler/stream'
import { FATHER, personById } from '~demo/server/data/people'
import { randomFor } from '~demo/server/data/random'
import { delivered, phonesByTransport, takeOverNetwork } from '~tests/unit/streams'
import { createAnswerBuffer } from './answerBuffer'

afterEach(() => vi.unstubAllGlobals())

const charactersOf = (text: string) => text.replace(/\s/g, '')

it('keeps the finished events while one is half read, and shows no half record', () => {
  const buffer = createAnswerBuffer()
  buffer.takeMessage({ answer: '血压' }, 'message')
  // Half a JSON record: the text must stay as it was until the record can be read.
  buffer.takeStreamData('{"answer":')
  expect(buffer.text()).toBe('血压')
  buffer.takeStreamData('{"answer":"[1]"}')
  expect(buffer.text()).toBe('血压[1]')
  // The finished event repeats what its growing form already showed, and must replace it, not add
  // to it.
  buffer.takeMessage({ answer: '[1]' }, 'message')
  // An "end" whose name follows its data.
  buffer.takeStreamData('id-7')
  buffer.takeMessage('id-7', 'end')
  expect(buffer.text()).toBe('血压[1]')
})

it.each([...QUICK_QUESTIONS.filter(question => question !== DAMAGED_QUESTION), '别的问题'])('joins the demo\'s answer to %s without a seam', (question) => {
  const answer = answerTo(question, personById(FATHER), 2)
  const buffer = createAnswerBuffer()
  asSmallEvents(answer).forEach(event => buffer.takeMessage(JSON.parse(event.slice('data:'.length)), 'message'))
  expect(buffer.text()).toBe(answer)
})

const runs = Object.entries(phonesByTransport).flatMap(([transport, takePhone]) => [true, false].map(hasDecoder => ({ transport, takePhone, hasDecoder })))

it.each(runs)('survives streams that are cut, broken and closed at random: $transport, TextDecoder $hasDecoder', async ({ transport, takePhone, hasDecoder }) => {
  const answers = [...QUICK_QUESTIONS, '别的问题'].map(question => `${answerTo(question, personById(FATHER))}\n💡 体温36.5°C`)
  const wires = takeOverNetwork()
  if (!hasDecoder)
    vi.stubGlobal('TextDecoder', undefined)

  for (let round = 0; round < 48; round++) {
    const random = randomFor('cut streams', transport, String(hasDecoder), round)
    const answer = random.pick(answers)
    const framing = round % 2 ? asGrowingEvent : asSmallEvents
    // The parity of the round picks the framing and each pair of rounds shares a fate: 0 to 3 are
    // whole, 4 and 5 lost, 6 and 7 closed, then it starts again. Over 48 rounds each framing gets
    // 12 whole, 6 lost and 6 closed streams.
    const fate = (['whole', 'whole', 'lost', 'closed'] as const)[Math.floor(round / 2) % 4]
    const bytes = utf8Bytes([...framing(answer), endEvent('c1')].join('').replaceAll('\n', random.pick(['\n', '\r\n'])))
    // A lost or closed stream lacks at least its last byte.
    const stopAt = fate === 'whole' ? bytes.length : random.between(0, bytes.length - 1)
    const story = `round ${round}, ${framing.name}, ${fate} at byte ${stopAt}`

    const buffer = createAnswerBuffer()
    const heard: string[] = []
    const client = new SseClient('/ai/chat/chat', { ...takePhone(), onMessage: buffer.takeMessage, onStreamData: takesAndroidPath() ? buffer.takeStreamData : undefined })
    for (const name of ['open', 'message', 'streamData', 'error', 'close'] as const)
      client.on(name, () => heard.push(name))
    client.connect()
    await delivered()
    const wire = wires.at(-1)!
    wire.answer(200)

    const longestPiece = random.pick([3, 20, 300])
    for (let sent = 0; sent < stopAt;) {
      // The first argument is read before the second assigns `sent`, so each piece starts where
      // the former ended. Short pieces also cut through characters and line ends.
      wire.send(bytes.slice(sent, sent = Math.min(stopAt, sent + random.between(1, longestPiece))))
      await delivered()
      // With small events the text shown must be a beginning of the answer after every piece, not
      // just at the end.
      if (framing === asSmallEvents && !answer.replace(/\s/g, '').startsWith(charactersOf(buffer.text())))
        expect.fail(`${story}: shows ${buffer.text()}`)
    }

    if (fate === 'closed') {
      client.close({ emitClose: false })
      expect(wire.isAborted, story).toBe(true)
      // A copy, as `heard` itself would grow with any late event and the comparison would prove
      // nothing.
      const before = [...heard]
      wire.send(bytes.slice(stopAt))
      wire.end()
      await delivered()
      expect(heard, story).toEqual(before)
      expect(heard.filter(name => name === 'close' || name === 'error'), story).toEqual([])
      continue
    }

    wire[fate === 'whole' ? 'end' : 'lose']()
    await delivered()
    // Cuts from the first ending onwards, so a second ending or an event after it fails as well.
    expect(heard.slice(heard.findIndex(name => name === 'close' || name === 'error')), story).toEqual([fate === 'whole' ? 'close' : 'error'])
    if (fate === 'whole')
      expect(charactersOf(buffer.text()), story).toBe(charactersOf(answer))
  }
})
