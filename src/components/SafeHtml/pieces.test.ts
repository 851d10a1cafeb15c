/*
 * Checks how piecesOf splits HTML into rich text and views, and what becomes of styles, font tags
 * and ids on the way.
 */
import { expect, it } from 'vitest'
import { piecesOf } from './pieces'

it('makes views only of a link and the elements around it', () => {
  expect(piecesOf('<h2>隐私</h2><p>见<a href="https://x.test"><b>政策</b></a></p>')).toMatchObject([
    { nodes: [{ name: 'h2' }] },
    { children: [{ text: '见' }, { href: 'https://x.test', children: [{ children: [{ text: '政策' }] }] }] },
  ])
  // A javascript address doesn't count as a link, so all three nodes stay together in one piece of
  // rich text.
  expect(piecesOf('<h2>隐私</h2>见<a href="javascript:x">政策</a>')).toMatchObject([{ nodes: { length: 3 } }])
})

it('lets the page restyle a tag and the text restyle itself, but no picture outgrow the screen', () => {
  const [{ nodes }] = piecesOf('<img src="/a.png" style="margin:2px;max-width:900px">', { img: 'margin:1px' })
  // Of two max-width rules the later one wins, so the 100% has to come last.
  expect(nodes).toMatchObject([{ attrs: { style: expect.stringMatching(/margin:1px.*margin:2px.*900px.*max-width:100%;height:auto$/) } }])
})

it('gives a font tag\'s colour and size to its own text', () => {
  const [{ nodes }] = piecesOf('<font color="red" size="5">偏高</font>正常')
  // Size 5 picks 1.5em from the table of font sizes.
  expect(nodes).toMatchObject([{ name: 'span', attrs: { style: 'color:red;font-size:1.5em' }, children: [{ text: '偏高' }] }, { text: '正常' }])
})

it('keeps of the ids only the places that a link leads to', () => {
  // No link leads to "app", so that id is dropped.
  const pieces = piecesOf('<a href="#advice">建议</a><p id="app">原因</p><h3 id="advice">建议</h3>')
  expect(pieces).toMatchObject([{ href: '#advice' }, { nodes: [{ name: 'p' }] }, { anchor: '#advice' }])
  expect(JSON.stringify(pieces)).not.toContain('app')
})
