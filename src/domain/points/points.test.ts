import type { IntegralTaskItem } from './tasks'
import { expect, it, vi } from 'vitest'
import { transactionLabel } from './points'
import { streakText, taskTypeModel } from './tasks'

const task = (fields: Partial<IntegralTaskItem> = {}) => ({ itemList: null, ...fields }) as IntegralTaskItem

it.each([
  [1, [task({ itemList: [task()] })], 'single'],
  [2, [task({ itemList: [task()] }), task()], 'grid'],
  [2, [task()], 'grid'],
  [2, [task({ itemList: [] })], 'series'],
])('lays out a group with the count %i and %j as %s', (count, list, layout) => {
  expect(taskTypeModel({ name: '', count, list })).toBe(layout)
})

it.each([
  [32, 'single', 3, '连续佩戴3天，'],
  [28, 'single', 3, '连续上传3天，'],
  [31, 'grid', 3, '连续分享3天'],
  [32, 'grid', 3, '连续上传3天'],
  [4, 'grid', 0, ''],
] as const)('words the streak of type %i in a %s', (type, layout, dayIndex, text) => {
  expect(streakText(task({ type, dayIndex }), layout)).toBe(text)
})

it.each([
  [33, '{"inviteUserName":"林秀英"}', '邀请林秀英注册用户'],
  [34, '{"inviteUserName":"林秀英"}', '奖励'],
  [33, null, '奖励'],
  [33, '{}', '奖励'],
  [33, '{"invite', '奖励'],
])('labels a transaction of type %i with %s', (type, extParam, label) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  expect(transactionLabel({ type, typeName: '奖励', num: 1, createTime: '', extParam })).toBe(label)
})
