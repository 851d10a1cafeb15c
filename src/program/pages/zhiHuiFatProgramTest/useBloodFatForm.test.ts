import { beforeEach, expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { runFor, settled, START } from '~tests/unit/virtualTime'
import { LIPIDS, useBloodFatForm } from './useBloodFatForm'

beforeEach(() => signInAs(FATHER))

function fill(changes: object = {}) {
  const { state } = mountPage(useBloodFatForm)
  Object.assign(state.form.value, { tc: '30', tg: '100', hdl: '5', ldl: '30', ...changes })
  return state
}

it.each([
  [{ realName: '', ldl: '' }, '请输入姓名'],
  [{ tc: '.', ldl: '' }, '请输入总胆固醇'],
  [{ checkTime: '', ldl: '' }, '请选择检查时间'],
  [{ ldl: '' }, '请输入低密度脂蛋白'],
  [{ tc: '30.01', ldl: '30.5' }, '总胆固醇数值不超过30.0mmol/L'],
  [{ tg: '100.5' }, '甘油三酯数值不超过100.0mmol/L'],
  [{ hdl: '5.1' }, '高密度数值不超过5.0mmol/L'],
  [{ ldl: '30.5' }, '低密度脂蛋白数值不超过30mmol/L'],
])('refuses %o', async (changes, notice) => {
  await fill(changes).submit()
  expect([toastTexts(), host.requests]).toEqual([[notice], []])
})

it('warns while a value is typed that is too high', () => {
  const { form, enter } = fill()
  const [tc, , , ldl] = LIPIDS
  enter(tc, '30')
  enter(tc, '30.01')
  enter(ldl, '31')
  expect([toastTexts(), form.value]).toMatchObject([['数值不超过30.0mmol/L'], { tc: '30.01', ldl: '31' }])
})

it('gives the filled form back after a refusal, and sends it once at the limits', async () => {
  vi.useFakeTimers({ now: START })
  const { form, isGenerating, submit } = fill()
  host.intercept = () => envelope({ code: 500, msg: '服务繁忙' })
  await expect(settled(submit())).rejects.toBeTruthy()
  expect([isGenerating.value, form.value.tc]).toEqual([false, '30'])

  host.intercept = undefined
  host.requests.length = 0
  await settled(Promise.all([submit(), submit()]))
  expect([isGenerating.value, host.requests.length, host.navigations]).toEqual([true, 1, []])
  expect(JSON.parse(host.requests[0].data.dataValue)).toEqual({ tc: '30', tg: '100', hdl: '5', ldl: '30' })
  await runFor(2000)
  expect(host.navigations).toEqual([expect.stringMatching(/^redirectTo \/program\/pages\/zhiHuiTestReport\/zhiHuiTestReport\?id=\d+$/)])
})
