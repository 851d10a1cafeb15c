import type { Page } from '@playwright/test'
import { FATHER, FATHERS_WATCH, FREE_WATCHES, SERIAL_NUMBERS, watchNameOf } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { expect, test } from '../app'

const PATIENCE = { timeout: 45_000 }
const LIST = '/package-health-self/pages/device-list/index'

const tap = (page: Page, name: string) => page.getByRole('button', { name }).click()
const agree = (page: Page, name: string, question = '') => page.getByRole('dialog').filter({ hasText: question }).getByRole('button', { name }).click()
const openCard = (page: Page, name: string) => page.getByRole('group', { name }).getByText(name).click()

async function unbindWatch(page: Page, name: string) {
  await openCard(page, name)
  await tap(page, '解绑设备')
  await agree(page, '确认解绑')
  await agree(page, '确认解绑', '将会保留')
}

async function bindByScan(page: Page, name: string) {
  await page.getByText('添加设备').click()
  await tap(page, '穿戴设备')
  await tap(page, '确认无误，继续绑定')
  await tap(page, name)
  await agree(page, '绑定')
}

test('the father unbinds his watch and finds it again by a scan', async ({ app, page }) => {
  test.slow()
  const name = watchNameOf(FATHERS_WATCH)
  await app.open(LIST, FATHER)
  await expect(page.getByRole('group', { name })).toContainText('已连接', PATIENCE)
  await unbindWatch(page, name)
  await expect(page.getByRole('group', { name })).toContainText('重新绑定')
  await bindByScan(page, name)
  await expect(page).toHaveURL(/pages\/health\/index/, PATIENCE)
  await expect(page.getByText('已连接')).toBeVisible(PATIENCE)
})

test('on an iPhone he pairs a Huawei watch, and unbinds and deletes it through the guides', async ({ app, page }) => {
  test.slow()
  const name = watchNameOf(FREE_WATCHES[3])
  const card = page.getByRole('group', { name })
  async function followGuide() {
    await page.getByRole('checkbox', { name: '我已完成上述操作' }).click()
    await tap(page, '确定')
  }
  await app.open(LIST, FATHER)
  await page.getByText('添加设备').waitFor()
  await page.evaluate('demo.setSystem("ios")')
  await page.reload()
  await unbindWatch(page, watchNameOf(FATHERS_WATCH))
  await app.expectToast('解绑成功')
  await app.settled()
  await bindByScan(page, name)
  await expect(page).toHaveURL(/pages\/health\/index/, PATIENCE)
  expect(personById(FATHER).watchName).toBe(name)

  await page.getByText('个人中心').filter({ visible: true }).click()
  await page.getByText('健康物联').click()
  await expect(card).toContainText('已连接', PATIENCE)
  await unbindWatch(page, name)
  await followGuide()
  await expect(card).toContainText('重新绑定', PATIENCE)
  // Only the answer names the record that can be deleted.
  await app.settled()

  await openCard(page, name)
  await tap(page, '删除设备')
  await agree(page, '确认删除')
  await followGuide()
  await expect(page.getByText('智能穿戴设备')).toBeVisible(PATIENCE)
  await expect(card).toHaveCount(0)
})

test('a mattress bound by its code and an authorised glucose monitor stand in his list', async ({ app, page }) => {
  test.slow()
  await app.open(LIST, FATHER)
  await page.getByText('添加设备').click()
  await tap(page, '适老化设备')
  await page.getByText('去授权').click()
  await page.getByText('智能床垫的二维码').click()
  await expect(page.getByText(`智能床垫${SERIAL_NUMBERS.mattress.slice(-5)}`)).toBeVisible(PATIENCE)

  await page.getByText('添加设备').click()
  await tap(page, '物联设备')
  // With the first scale that is found, the cards below move up.
  await expect(page.getByRole('button', { name: '重新扫描' })).toBeVisible(PATIENCE)
  await tap(page, '动态血糖仪')
  await tap(page, '去授权')
  await page.frameLocator('iframe').getByText('同意授权').click()
  await expect(page.frameLocator('iframe').getByText('请返回应用')).toBeVisible()
  for (const route of ['dynamicGlucometeBinderMain', 'bluetooth-scan']) {
    await page.locator('.uni-page-head-btn').first().click()
    await expect(page).toHaveURL(new RegExp(route))
  }
  await tap(page, '动态血糖仪')
  await expect(page).toHaveURL(/dynamicGluecometeDataTrend/)
  await app.open(LIST)
  await expect(page.getByRole('group', { name: '动态血糖仪' })).toContainText('已绑定')
})
