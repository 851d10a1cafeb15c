/*
 * Feeds the parser text cut at awkward places and compares the events it reports, then the growing
 * data it offers between events.
 */
import { expect, it } from 'vitest'
import { EventStreamParser } from './EventStreamParser'

// Each row holds a name, the pieces, and the expected data, event name and id. In the row on
// unknown fields, the bare "data" line adds an empty line, hence the line feed at the end.
it.each<[string, string[], unknown[][]]>([
  ['a last event without its line end', ['data: 甲\n\ndata: 乙'], [['甲', 'message', ''], ['乙', 'message', '']]],
  ['a last event without its blank line', ['event: end\n'], [['', 'end', '']]],
  ['a record over several data lines', ['id: 7\ndata: {"a":\ndata: 1}\n\n'], [[{ a: 1 }, 'message', '7']]],
  ['JSON that can\'t be read', ['data:  {坏\n\n'], [[' {坏', 'message', '']]],
  ['comments and unknown fields as text', [': ping\n建议: 少盐\nretry: x\ndata\n\n'], [[': ping\n建议: 少盐\n', 'message', '']]],
  ['an empty name, an id with NUL, a line of blanks', ['event:\nid: a\0\ndata: 甲\n  \ndata: 乙\n\n'], [['甲', '', ''], ['乙', 'message', '']]],
  ['CR and LF in different pieces', ['data: 甲\r', '\ndata: 乙\r', '\n', '\n', 'data: 丙\r\r'], [['甲\n乙', 'message', ''], ['丙', 'message', '']]],
])('reads %s', (_, pieces, expected) => {
  const events: unknown[][] = []
  const parser = new EventStreamParser((...event) => events.push(event))
  pieces.forEach(piece => parser.feed(piece))
  parser.finish()
  expect(events).toEqual(expected)
})

it('reports the growing data from the first whole line on, once for each change, and never that of "end"', () => {
  const parser = new EventStreamParser(() => {})
  // While its line is incomplete, 丙 counts as more of the line before it, so the text reads 乙丙.
  // The unfinished "event: x" is a field and reports nothing.
  const progress = ['data: 甲', '\n', '', 'data: 乙', '\n', '丙', '\n\nid: 1\nevent: x', '\n\nevent: end\ndata: 9\n'].map((piece) => {
    parser.feed(piece)
    return parser.takeProgress()?.text
  })
  expect(progress).toEqual([undefined, '甲', undefined, '甲\n乙', undefined, '甲\n乙丙', undefined, undefined])
})
