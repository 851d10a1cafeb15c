/*
 * Checks when the archive's base info counts as complete and which problem its form reports first.
 * Both tables change single fields of one complete person, so a result can be traced to the
 * change.
 */
import dayjs from 'dayjs'
import { expect, it } from 'vitest'
import { baseInfoOf, baseInfoProblem, isBaseInfoComplete } from './baseInfo'

const person = { name: '陈建国', birthday: '1958-02-17', nation: '汉族', height: 171, weight: 74.5, waistline: 88, hobby: '养花', religion: '无', city: '杭州市' }
/**
 * A negative number gives a later birthday: with -1 the person turns 14 tomorrow, with 0 today,
 * which is just old enough.
 */
const bornBefore = (days: number) => dayjs().subtract(14, 'year').subtract(days, 'day').format('YYYY-MM-DD')

it.each<[object, boolean]>([
  [{}, true],
  [{ waistline: 0 }, false],
  [{ religion: '' }, false],
  [{ nation: null }, false],
  [{ city: '' }, false],
  [{ city: undefined, district: '西湖区' }, true],
])('tells whether the base info is complete: %j', (change, isComplete) => {
  expect(isBaseInfoComplete({ ...person, ...change })).toBe(isComplete)
})

// The first rows hold two faults at once, so the text expected shows which check comes first.
it.each<[object, string]>([
  [{ name: ' ', birthday: '' }, '请输入姓名'],
  [{ birthday: '', height: '' }, '请选择出生日期'],
  [{ height: ' ', weight: '' }, '请输入身高'],
  [{ height: '高', weight: '' }, '请输入体重'],
  [{ height: '高', weight: '重' }, '请输入正确身高'],
  [{ height: '49.9' }, '请输入正确身高'],
  [{ height: '50', weight: '300.1' }, '请输入正确体重'],
  [{ height: '260', weight: '3', birthday: bornBefore(-1) }, '需要年满14岁才可使用'],
  [{ height: '260', weight: '300', birthday: bornBefore(0) }, ''],
])('says of %j: "%s"', (entry, problem) => {
  expect(baseInfoProblem({ ...baseInfoOf(person), ...entry })).toBe(problem)
})
