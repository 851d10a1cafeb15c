/*
 * Checks what a butler's card shows: the line of titles, the pictures and the default portrait.
 */
import { expect, it } from 'vitest'
import { cardPanels, cardTitles } from './businessCard'
import { butlerPicture } from './butler'

// An empty or null field passes the choice on, so the second card takes jobTitle and never reaches
// title.
it.each([
  [{ titles: ['营养师', '', '健康管理师'], jobTitle: '主管' }, '营养师 | 健康管理师'],
  [{ titles: '', titleNames: null, jobTitle: '主管', title: '老师' }, '主管'],
  [{}, ''],
])('reads the titles of %o', (card, line) => {
  expect(cardTitles(card)).toBe(line)
})

it('shows every picture of the card, and nothing else', () => {
  // Lower-case "image" and a missing type both count as pictures, and a single address is treated
  // like a list of one.
  expect(cardPanels([{ type: 'image', fileUrl: ['/a.png', '', '/b.png'] }, { fileUrl: '/c.png' }, { type: 'VIDEO', fileUrl: '/d.mp4' }, { type: 'IMAGE', fileUrl: null }])).toEqual(['/a.png', '/b.png', '/c.png'])
  expect(cardPanels(null)).toEqual([])
})

it('gives a butler without a picture one of the right sex', () => {
  expect([{ avatar: '/own.png', gender: 2 }, { gender: '2' }, { avatar: null, gender: 2 }, {}].map(butler => butlerPicture(butler).split('/').pop())).toEqual(['own.png', 'butler_woman.png', 'butler_woman.png', 'butler_man.png'])
})
