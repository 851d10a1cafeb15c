import { expect, it } from 'vitest'
import { gradeWordOf, preClassCards, setName } from './lessonView'

it('numbers the sets up to a hundred', () => {
  expect([1, 9, 10, 11, 20, 21, 100, 101].map(setName)).toEqual(['第一组', '第九组', '第一十组', '第一十一组', '第二十组', '第二十一组', '第一百组', '第组'])
})

it('grades only what was measured', () => {
  const time = Date.parse('2026-06-17T09:30:00') / 1000
  const cards = preClassCards({ watchData: {
    hrData: { dataValue: 72, message: '正常', time },
    soData: { dataValue: 0, message: '正常', time: null },
    respData: { dataValue: 18, message: '无', time },
    tempData: { dataValue: 38.2, time },
    dbpData: { dataValue: '185/95', message: '正常', time },
    sugarData: { dataValue: '建模中', message: '建模中' },
  } })
  expect(cards.map(card => [card.dataValue, card.time, gradeWordOf(card)])).toEqual([
    [72, '2026-06-17 09:30', '正常'],
    ['--', '', undefined],
    [18, '2026-06-17 09:30', undefined],
    [38.2, '2026-06-17 09:30', undefined],
    ['185/95', '2026-06-17 09:30', '异常'],
    ['建模中', '', undefined],
  ])
})
