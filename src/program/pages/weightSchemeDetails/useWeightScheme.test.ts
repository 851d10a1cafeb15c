import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { emitAppEvent } from '@/events'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useWeightScheme } from './useWeightScheme'

async function open(serviceId: number) {
  signInAs(FATHER)
  const { data: { id } } = await ApiModel.programNet.createWeightProgramme({ serviceId, targetWeight: 62, targetCycle: 90 })
  const { state } = mountPage(useWeightScheme, { planId: String(id), dayIndex: '1', userId: String(FATHER) })
  await vi.waitUntil(() => state.status.value === 'loaded')
  vi.useFakeTimers()
  return { ...state, planDay: `redirectTo /program/pages/weightManagementProgramDetails/weightManagementProgramDetails?planId=${id}` }
}

it.each([
  ['one that he pays', 101, '购买成功'],
  ['one that his level covers', 104, '购买成功'],
  ['a free one', 102, '购买成功'],
  ['one in review', 103, '签约服务已提交，请您耐心等待审核'],
])('leads on from %s', async (_, serviceId, text) => {
  const { buy, needsAgreement, planDay } = await open(serviceId)
  if (needsAgreement.value) {
    await buy()
    expect(toastTexts()).toEqual(['请阅读并同意协议'])
    emitAppEvent('changeWeightPlanSign')
  }
  host.pages = ['home', 'list', 'detail', 'scheme'].map(route => ({ route }))
  await buy()
  vi.advanceTimersByTime(1500)
  expect([toastTexts().at(-1), host.navigations]).toEqual([text, [serviceId === 103 ? 'navigateBack 3' : planDay]])
  expect(host.events.map(({ name }) => name)).toContain('refresh-home-guanjia')
})
