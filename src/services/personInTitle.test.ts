/*
 * Checks that titleWithPerson cuts the title short, never the name, when both together exceed the
 * room in the bar.
 */
import { expect, it } from 'vitest'
import { titleWithPerson } from './personInTitle'

it.each([
  ['添加血压', '老伴', 7.7, '添加血压 · 老伴'],
  ['校准记录(12)', '老伴', 10, '校准记录(12) · 老伴'],
  ['动态历史记录表', '老伴', 7.7, '动态历… · 老伴'],
  ['体重趋势变化', '大姨妈', 10, '体重趋势… · 大姨妈'],
])('keeps the name in sight: %s for %s in a bar of %d', (title, name, room, shown) => {
  expect(titleWithPerson(title, name, room)).toBe(shown)
})
