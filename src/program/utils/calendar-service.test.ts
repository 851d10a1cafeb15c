import { expect, it, vi } from 'vitest'
import { calendarEvents, setCalendarHost } from '~demo/phone/calendar'
import { host, toastTexts } from '~tests/unit/host'
import { calendarService } from './calendar-service'

const start = new Date(2026, 5, 20, 8).getTime()
const plan = { title: '减脂计划', startDate: start, durationDays: 28, description: '请按时打卡', remindTime: 60 }

it('takes seconds and milliseconds, and reminds an hour ahead', () => {
  const event = calendarService._normalize(plan)
  expect(calendarService._normalize({ ...plan, startDate: start / 1000 })).toEqual(event)
  expect(event).toMatchObject({
    endMs: new Date(2026, 6, 17, 8).getTime(),
    alarmOffsetSec: 3600,
    description: '请按时打卡 （2026-06-20 08:00 ～ 2026-07-17 08:00，共 28 天）',
  })
  expect(calendarService._normalize({ ...plan, remindTime: -5 }).alarmOffsetSec).toBe(0)
})

it.each([
  ['one day ends with it, whatever end is given', { durationDays: 1, endDate: start + 9e8 }, new Date(2026, 5, 20, 23, 59, 59, 999), '共 1 天'],
  ['no end is the same time on the next day', { durationDays: undefined }, new Date(2026, 5, 21, 8), '共 2 天'],
  ['an end before the start does not count', { durationDays: '', endTime: start - 1 }, new Date(2026, 5, 21, 8), '共 2 天'],
])('%s', (_, changes, end, days) => {
  const event = calendarService._normalize({ ...plan, ...changes })
  expect([event.endMs, event.description.includes(days)]).toEqual([end.getTime(), true])
})

it.each([[''], ['明天'], [undefined]])('asks no host for an event that starts at %o', async (startDate) => {
  await expect(calendarService.addEvent({ startDate, startTime: startDate === '' ? start : undefined })).rejects.toThrow('开始时间无效')
  expect(host.clipboard).toBe('')
})

it.each([
  ['weixin', {}, { mode: 'weixin' }],
  ['android', {}, { mode: 'app', timeUnit: 'ms', via: 'top' }],
  ['android', { grants: false }, { mode: 'app', res: { via: 'android-intent' } }],
  ['ios', { grants: true, runtimeCalls: true }, { mode: 'app', via: 'top' }],
  ['web', {}, { mode: 'clipboard' }],
  ['alipay', {}, { mode: 'clipboard' }],
  ['oldWeixin', {}, { mode: 'clipboard' }],
] as const)('finds the way of %s with %o', async (name, options, result) => {
  setCalendarHost(name, options)
  expect(await calendarService.addEvent(plan)).toMatchObject(result)
  expect(calendarEvents()).toHaveLength(result.mode === 'clipboard' ? 0 : 1)
  expect(toastTexts()).toEqual(result.mode === 'clipboard' ? ['已复制日程，可粘贴到日历'] : [])
})

it('tells why a host has refused', async () => {
  setCalendarHost('weixin', { grants: false })
  await expect(calendarService.addEvent(plan)).rejects.toMatchObject({ errMsg: 'authorize:fail auth deny' })
  setCalendarHost('ios', { grants: false })
  await expect(calendarService.addEvent(plan)).rejects.toThrow('请在系统设置中允许「日历」访问')
})

it('shows the text where it can\'t be copied', async () => {
  host.allowsClipboard = false
  vi.spyOn(console, 'warn')
  expect(await calendarService.addEvent(plan)).toEqual({ mode: 'modal' })
  expect(host.modals[0]).toMatchObject({ title: '减脂计划', showCancel: false })
})
