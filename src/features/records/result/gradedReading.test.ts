import type { BloodSugarTarget } from '@/domain/plans/plans'
import { expect, it } from 'vitest'
import { gradedReadingOf } from './gradedReading'

const gradesOf = (values: string[], query: object, page: 'health' | 'program' = 'health', targets?: BloodSugarTarget[]) => values.map(value => gradedReadingOf({ ...query, value }, page, targets).grade?.text)

it('grades a blood pressure by both its values, and none without one of them', () => {
  expect(gradesOf(['89.5', '139', '140', ''], { type: '2', low: '80' })).toEqual(['低血压', '正常', '1级高血压', undefined])
  expect([gradesOf(['132'], { type: '2', low: '112' }), gradesOf(['132'], { type: '2', low: '' })]).toEqual([['3级高血压'], [undefined]])
})

it('holds a glucose against the last target of its first tag, and without one grades only what is abnormal for everyone', () => {
  expect(gradesOf(['3.8', '5', '11.2'], { type: '1', remark: '空腹' })).toEqual(['偏低', undefined, '偏高'])
  const targets = [{ name: '空腹', min: 1, max: 2 }, { name: '空腹', min: 3.9, max: 6.1 }, { name: '餐后', min: 4, max: 10 }]
  expect(gradesOf(['3.8', '3.9', '6.1', '6.2'], { type: '1', remark: '空腹,餐后' }, 'health', targets)).toEqual(['偏低', '正常', '正常', '偏高'])
  expect(gradesOf(['5'], { type: '1', remark: '' }, 'health', targets)).toEqual([undefined])
})

it('holds a programme\'s glucose against fixed bounds', () => {
  expect(gradesOf(['3.9', '4.0', '11.1', '11.2'], { type: '1' }, 'program')).toEqual(['低血糖', '正常', '正常', '高血糖'])
})
