import { beforeEach, expect, it, vi } from 'vitest'
import { calendarEvents, setCalendarHost } from '~demo/phone/calendar'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePlanNotice } from './usePlanNotice'

const UNOPENED = { planId: '1001005', bmi: '25.4', days: '28', title: '秋季巩固计划', type: '309' }

beforeEach(() => {
  signInAs(FATHER)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

async function openNotice(query: Record<string, string>) {
  const { state } = mountPage(usePlanNotice, query)
  await vi.waitUntil(() => state.status.value !== 'loading')
  return state
}

const sentStarts = () => host.requests.filter(({ url }) => url.includes('openPlan')).map(({ data }) => data)

it('shows either notice alone, without a way to start', async () => {
  const cleansing = await openNotice({})
  const plan = await openNotice({ type: '309' })
  expect([cleansing, plan].map(({ notice, hasPlan }) => [notice.value?.content.includes('清肠'), hasPlan.value])).toEqual([[true, false], [false, false]])
  expect(host.titles).toEqual(['清肠说明', '方案须知'])
})

it('offers no start before it is known whether the cleansing has to be read', async () => {
  host.intercept = ({ data }) => JSON.stringify(data).includes('310') ? envelope({ code: 500, msg: '服务繁忙' }) : undefined
  const { notice, status, load } = await openNotice(UNOPENED)
  expect([notice.value, status.value]).toEqual([undefined, 'failed'])
  host.intercept = undefined
  await load()
  expect(notice.value?.needsCleansing).toBe(true)
})

it.each([['23.9', 'skip'], ['24', 'mustTick'], ['', 'mustTick']])('with a BMI of "%s" answers a missing tick with "%s"', async (bmi, dialog) => {
  const { openDialog, hasReadCleansing, confirmNotice } = await openNotice({ ...UNOPENED, bmi })
  confirmNotice()
  expect(openDialog.value).toBe(dialog)
  hasReadCleansing.value = true
  confirmNotice()
  expect(openDialog.value).toBe('start')
})

it('starts the plan on the chosen day although the calendar has refused', async () => {
  setCalendarHost('weixin', { grants: false })
  const { startDay, startPlan } = await openNotice(UNOPENED)
  startDay.value = '2030-05-01'
  await startPlan()
  expect(sentStarts()).toEqual([{ planId: '1001005', startTime: '2030-05-01' }])
  expect(toastTexts()).toEqual(['authorize:fail auth deny'])
  await vi.waitUntil(() => host.navigations.length, 3000)
})

it('puts the plan into the calendar once, however often its start fails', async () => {
  setCalendarHost('weixin')
  const { startDay, startPlan, isStarting } = await openNotice(UNOPENED)
  startDay.value = '2030-05-01'
  host.intercept = ({ url }) => url.includes('openPlan') ? envelope({ code: 500, msg: '服务繁忙' }) : undefined
  await expect(startPlan()).rejects.toBeDefined()
  expect([isStarting.value, host.navigations]).toEqual([false, []])
  host.intercept = undefined
  await startPlan()
  expect(calendarEvents()).toMatchObject([{
    title: '秋季巩固计划',
    startTime: Date.parse('2030-05-01T08:00+08:00') / 1000,
    endTime: Date.parse('2030-05-28T08:00+08:00') / 1000,
    alarmOffset: 3600,
  }])
  expect(sentStarts()).toHaveLength(2)
})
