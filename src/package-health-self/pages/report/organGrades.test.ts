import { expect, it } from 'vitest'
import { focusOrganOf, organGradesOf } from './organGrades'

it('shows an organ without a grade as one without data, and bears points without a date', () => {
  const grades = organGradesOf([{ organCode: 6, status: 3, points: [{ status: -2, date: null }, { status: -1, date: '2026-06-16' }] }, { organCode: 1, status: -1 }, { organCode: 99, status: 1 }])
  expect(grades.map(({ status }) => status).join('')).toBe('444444344444')
  expect(grades[6].points.map(({ idHealth }) => idHealth)).toEqual([-2, 0])
})

it.each([[6, 6], ['11', 11], [12, 0], [-1, 0], [2.5, 0], ['x', 0], [null, 0]])('begins for the focus %j with organ %i', (code, organ) => {
  expect(focusOrganOf(code)).toBe(organ)
})
