import type { MembershipLevelList } from '@/domain/membership/membership'
import { expect, it } from 'vitest'
import { levelCards } from './levelCards'

const list = [1, 2, 3].map(level => ({ level, levelName: `${level}级`, type: 2, signServiceName: '管家服务', conditionValue: 500 }))
const levels = (changes: object, type = 2) => ({ list: list.map(row => ({ ...row, type })), current: { level: 2, type, nextText: '还需50分升级', nextValue: '200' }, currentValue: '150', ...changes }) as MembershipLevelList

it('tells what each level asks for, and how far the user is', () => {
  expect(levelCards(levels({}))).toMatchObject([
    { condition: '150分', text: '当前我已高于该等级', progress: undefined, isCurrent: false },
    { condition: '150分', text: '还需50分升级', progress: 75, isCurrent: true },
    { text: '', progress: undefined },
  ])
  expect(levelCards(levels({}, 1)).map(({ text }) => text)).toEqual(['当前我已高于该等级', '还需50分升级', '管家服务'])
})

it('names no next level on the last card', () => {
  const current = { level: 3, type: 3, nextText: '', nextValue: null }
  expect(levelCards(levels({ current }, 3))[2]).toMatchObject({ condition: '达成金额500元', text: '', progress: undefined })
  expect(levelCards(levels({ current }, 1))[2].text).toBe('管家服务')
})
