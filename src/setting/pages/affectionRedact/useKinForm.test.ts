import type { KinshipRecord } from '@/domain/membership/kin'
import { expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { useRightsAgreements } from '@/setting/pages/equityAgreement/useRightsAgreements'
import { FATHER, UNCLE } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { runFor, START } from '~tests/unit/virtualTime'
import { useKinForm } from './useKinForm'

const relative = { realName: '王桂芳', phone: '13900000009', idCard: '990106196501010160', province: '浙江省', city: '杭州市', district: '', area: '青竹新村' }
const kinOfUser = async () => (await ApiModel.setting.getKinshipList({})).data as KinshipRecord[]

it('registers a relative once, after both agreements were read for five seconds each', async () => {
  vi.useFakeTimers({ now: START })
  signInAs(UNCLE)
  host.pages = [{ route: 'list' }, { route: 'form' }, { route: 'agreement' }]
  const form = mountPage(useKinForm, { title: '新增亲情注册', isUpdate: 'false', relation: '配偶' })
  form.state.change(relative)
  await form.state.save()
  expect(toastTexts()).toEqual(['请勾选用户隐私协议！'])
  form.state.tick()
  expect(decodeURIComponent(host.navigations[0])).toContain('/equityAgreementPage?type=19&title=服务协议')

  host.intercept = ({ url }) => url.includes('type=18') ? { errMsg: 'request:fail' } : undefined
  const { state: reader } = mountPage(useRightsAgreements, { type: '19', title: '服务协议' })
  await runFor(4900)
  reader.agree()
  expect(reader.buttonText.value).toBe('（1秒）请阅读并同意')
  await runFor(300)
  reader.agree()
  await runFor(9000)
  reader.agree()
  expect([reader.shown.value.status, host.titles.at(-1), host.storage.has('agreementRead')]).toEqual(['failed', '隐私政策', false])
  host.intercept = undefined
  await reader.shown.value.load()
  await runFor(5100)
  reader.agree()
  reader.agree()
  expect(host.navigations.slice(1)).toEqual(['navigateBack 1'])

  form.show()
  vi.useRealTimers()
  await Promise.all([form.state.save(), form.state.save()])
  await form.state.save()
  expect([await kinOfUser(), toastTexts().at(-1), host.navigations.slice(2)]).toMatchObject([[{ ...relative, relation: '配偶' }], '添加成功', ['navigateBack 1']])
})

it('changes a relative without asking for consent', async () => {
  signInAs(FATHER)
  const wife = (await kinOfUser())[1]
  const { state } = mountPage(useKinForm, { title: '编辑信息', isUpdate: 'true', data: JSON.stringify({ ...wife, headerUrl: 'x.png' }) })
  state.change({ phone: '13900000001' })
  await state.save()
  expect(await kinOfUser()).toMatchObject([{}, { ...wife, phone: '13900000001' }, {}])
  expect(toastTexts()).toEqual(['修改成功'])
})
