import dayjs from 'dayjs'
import { expect, it, vi } from 'vitest'
import { server } from '~demo/server'
import { FATHER, personById } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAnalyserUser } from './useAnalyserUser'

const turning = (age: number, inDays = 0) => dayjs().subtract(age, 'year').add(inDays, 'day').format('YYYY-MM-DD')
const vendorPage = async () => (await server.request('/appAuth/menuCallBack?third_uid=K1001')).text()

it('hands over whoever is within the analyser\'s limits, and leaves his profile alone', async () => {
  signInAs(FATHER)
  const { form, submit } = mountPage(useAnalyserUser, { deviceInfo: encodeURIComponent(JSON.stringify('{"scan_id":"S1","device_id":"D2"}')) }).state
  expect(await vendorPage()).toContain('您还没有测量记录')
  for (const entry of [{ birthday: turning(5, 1) }, { birthday: turning(71) }, { birthday: turning(70), height: '109.9' }, { height: '205.1' }, { height: '205' }]) {
    Object.assign(form, entry)
    await submit()
  }

  expect(toastTexts()).toEqual(['出生日期选择范围为5岁至70岁之间', '身高填写范围为110至205厘米之间'].flatMap(text => [text, text]))
  expect(host.requests.map(({ data }) => data)).toEqual([{ scanId: 'S1', deviceId: 'D2', thirdUid: 'K1001', mobile: '13800000001', sex: '1', height: '205', birthday: turning(70) }])
  await vi.waitFor(() => expect(host.navigations).toEqual(['navigateTo /setting/pages/binderSuccess/binderSuccess?mobile=13800000001&third_uid=K1001']))
  expect(await vendorPage()).toContain('205 cm')
  expect(personById(FATHER).height).toBe(171)
})
