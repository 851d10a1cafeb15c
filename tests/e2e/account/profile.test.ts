import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import { DAUGHTER, FATHER, personById } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).click()
const illness = (page: Page, name: string) => page.getByRole('checkbox', { name })

test('a history saved in the archive shows before a watch is bound, where typed figures outlast a look at it', async ({ app, page }) => {
  await app.open(`/setting/pages/medicalHistory/medicalHistory?isSave=true&formType=1&userId=${FATHER}&medicIds=147`, FATHER)
  await page.getByLabel('肿瘤名称').click()
  await page.getByLabel('肿瘤名称').fill('甲状腺癌')
  await page.getByRole('group', { name: '外伤' }).getByRole('radio', { name: '有' }).click()
  await tap(page, '点击添加')
  await page.getByLabel('外伤名称').fill('脚踝扭伤')
  await tap(page, '请选择时间')
  await page.getByRole('dialog', { name: '选择日期' }).getByText('确定').click()
  await tap(page, '保存')
  await app.expectToast('保存成功')

  await app.open('/package-health/pages/basic-info/index', FATHER)
  await page.getByLabel('体重').fill('72.345')
  await tap(page, '高血压,肿瘤甲状腺癌,脚踝扭伤')
  await expect(page.getByLabel('肿瘤名称')).toHaveValue('甲状腺癌')
  await expect(page.getByRole('group', { name: '外伤' })).toContainText(dayjs().format('YYYY-MM-DD'))
  await illness(page, '高血压').click()
  await tap(page, '保存')
  await expect(page.getByText('肿瘤甲状腺癌,脚踝扭伤', { exact: true })).toBeVisible()
  await expect(page.getByLabel('体重')).toHaveValue('72.34')
})

test('the daughter completes her profile', async ({ app, page }) => {
  await app.open('/package-health-self/pages/improve-user-info/index', DAUGHTER)
  const save = () => page.locator('.bottom-bar').getByText('确定').click()
  await save()
  await app.expectToast('请输入详细住址')

  await tap(page, '浙江省杭州市西湖区')
  const regions = page.getByRole('dialog', { name: '请选择所属地区' })
  await turnTo(regions, '宁波市')
  await turnTo(regions, '鄞州区')
  await regions.getByText('确定').click()
  await page.getByLabel('详细地址').fill('中山东路18号')
  await tap(page, '请选择病史')
  await illness(page, '无').click()
  await tap(page, '保存')
  const contact = page.getByRole('group', { name: '紧急联系人' })
  await contact.getByLabel('姓名').fill('陈建国')
  await contact.getByLabel('联系电话').fill('13800000001')
  await contact.getByLabel('关系').fill('父亲')
  await save()

  await app.expectToast('保存成功')
  expect(personById(DAUGHTER)).toMatchObject({ city: '宁波市', districtCode: 330212, area: '中山东路18号', historyId: '146', urgentPhone: '13800000001' })
})
