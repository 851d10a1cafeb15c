import { expect, it } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { daughter } from '~demo/server/membership/rights/idCards'
import { aidApplications } from '~demo/server/membership/rights/volunteerRoutes'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useAidApplication } from './useAidApplication'

it('asks for what is missing, field by field, and sends one application', async () => {
  signInAs(FATHER)
  const { form, change, files, submit } = mountPage(useAidApplication).state
  const { realName, phone, idCard } = daughter
  const steps = [{ realName }, { relation: '子女' }, { phone }, { idCard }, { cooperationReason: '手术费用' }, { province: '浙江省', city: '杭州市', district: '西湖区' }, { thingHappened: '上月住院' }, { amount: '0' }]
  for (const fields of steps) {
    await submit()
    change(fields)
  }
  await submit()
  expect(toastTexts()).toEqual(['请输入姓名', '请选择关系', '请输入手机号码', '请输入身份证号', '请输入救助原因', '请选择地区', '请输入事情经过', '请输入申请救助金额', '请输入申请救助金额'])

  form.amount = '20000.5'
  files.value = [{ path: '/uploaded/1', name: '发票.PDF', size: 4 }, { path: '/uploaded/2', name: '病历.jpg' }]
  host.intercept = () => ({ errMsg: 'request:fail' })
  await submit()
  host.intercept = undefined
  await Promise.all([submit(), submit()])
  expect(aidApplications).toEqual([{
    accountId: FATHER,
    ...{ realName, phone, idCard, relation: '子女', province: '浙江省', city: '杭州市', district: '西湖区', area: '', thingHappened: '上月住院', cooperationReason: '手术费用', amount: '20000.5' },
    fileList: [{ imageUrl: '/uploaded/1', name: '发票.PDF', fileType: 2 }, { imageUrl: '/uploaded/2', name: '病历.jpg', fileType: 1 }],
  }])
})
