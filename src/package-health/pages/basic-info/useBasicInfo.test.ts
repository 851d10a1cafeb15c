import { expect, it, vi } from 'vitest'
import { storage } from '@/utils/storage'
import { FATHER, personById } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBasicInfo } from './useBasicInfo'

async function openForm() {
  signInAs(FATHER)
  const page = mountPage(useBasicInfo)
  await vi.waitUntil(() => page.state.status.value === 'loaded')
  return { ...page.state, show: () => Promise.all(page.show()!) }
}

it('follows the profile at every show, but keeps what was typed', async () => {
  const { form, historySummary, status, show } = await openForm()
  form.value.weight = '72.25'
  Object.assign(personById(FATHER), { height: 170, weight: 80, historyId: '148' })
  await show()
  await show()
  expect([form.value.height, form.value.weight, historySummary.value]).toEqual(['170', '72.25', '糖尿病,阑尾切除术'])

  host.intercept = () => envelope({ code: 500 })
  await show()
  expect([status.value, form.value.weight]).toEqual(['loaded', '72.25'])
})

it('checks the form from the birthday to the weight, saves it and goes on to the scan', async () => {
  const { form, confirm } = await openForm()
  for (const entry of [{ birthday: '', height: '', weight: '' }, { birthday: '1958-02-17' }, { height: '169.5' }, { weight: '70' }]) {
    Object.assign(form.value, entry)
    await confirm()
  }
  expect(toastTexts()).toEqual(['请选择出生日期', '请输入正确身高', '请输入正确体重'])
  expect(personById(FATHER)).toMatchObject({ birthday: '1958-02-17', height: 169.5, weight: 70 })
  await vi.waitFor(() => expect(host.navigations).toEqual(['redirectTo /package-health/pages/bluetooth-scan/index?type=WATCH']))
})

it('leads to the login page when no user is stored', async () => {
  const { confirm } = await openForm()
  vi.useFakeTimers()
  storage.set('user-id', undefined)
  await confirm()
  await vi.advanceTimersByTimeAsync(1500)
  expect([toastTexts(), host.navigations]).toEqual([['登录状态已过期，请重新登陆'], ['reLaunch /package-login/pages/login/index']])
})
