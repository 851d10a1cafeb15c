import type { Page } from '@playwright/test'
import { registrationOf } from '~demo/server/account/organizations'
import { PASSWORD, personByPhone, SMS_CODE } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

const LOGIN = '/package-login/pages/login/index'

const shown = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
const field = (page: Page, label: string) => page.getByLabel(label, { exact: true }).filter({ visible: true })

/** The shop's entry comes with the user's switches, which are still on their way when the tab opens. */
async function expectTab(page: Page, name: string) {
  const tabs = page.locator('.tab-bar').getByRole('tab')
  await expect(tabs).toHaveText(['健康服务', '健康发现', '健康管理', '健康商城', '个人中心'])
  await expect(tabs.filter({ hasText: name })).toHaveAttribute('aria-selected', 'true')
}

test('signs in by password, once it is right and the agreement is accepted', async ({ app, page }) => {
  app.allow(/手机号或密码错误/)
  await app.open(LOGIN)
  await field(page, '手机号').fill('13800000001')
  await field(page, '密码').fill('not-this-one')

  await shown(page, '登录').click()
  await expect(page.getByRole('dialog')).toContainText('请先同意协议')
  await shown(page, '取消').click()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(page.getByRole('checkbox')).not.toBeChecked()

  await shown(page, '登录').click()
  await shown(page, '确定').click()
  await app.expectToast('手机号或密码错误')
  await expect(page.getByRole('checkbox')).toBeChecked()

  await field(page, '密码').fill(PASSWORD)
  await shown(page, '登录').click()
  await expectTab(page, '健康管理')
})

test('signs in by code, as someone who has only the points shop', async ({ app, page }) => {
  await app.open(LOGIN)
  await page.getByRole('tab', { name: '验证码登录' }).click()
  await field(page, '手机号').fill('13800000003')
  await shown(page, '获取验证码').click()
  await expect(page.getByText(/发送\(\d+s\)/)).toBeVisible()
  await field(page, '验证码').fill(SMS_CODE)
  await page.getByRole('checkbox').click()
  await shown(page, '登录').click()
  await expectTab(page, '健康管理')
})

test('the agreements and the forgotten password lead back to the form as it was', async ({ app, page }) => {
  await app.open(LOGIN)
  await field(page, '手机号').fill('13800000001')
  for (const [link, content] of [['《用户协议》', '我们提供的服务'], ['《隐私政策》', '我们收集哪些信息'], ['忘记密码', '设置密码']]) {
    await shown(page, link).click()
    await expect(page.getByText(content).first()).toBeVisible()
    await page.locator('.uni-page-head-btn').first().click()
    await expect(page.getByRole('checkbox')).not.toBeChecked()
    await expect(field(page, '手机号')).toHaveValue('13800000001')
  }
})

test('an unknown number registers under a scanned organisation and arrives on the home tab', async ({ app, page }) => {
  await app.open(LOGIN)
  await shown(page, '注册').click()
  await expect(shown(page, '请填写以下注册信息')).toBeVisible()
  await field(page, '手机号').fill('13912345678')
  await shown(page, '获取验证码').click()
  await field(page, '验证码').fill(SMS_CODE)
  await field(page, '姓名').fill('王桂芳')
  await field(page, '密码').fill('guifang56')
  await page.getByRole('radio', { name: '女' }).click()

  await page.getByRole('button', { name: '扫码' }).click()
  await page.getByText('松鹤健康管理中心').click()
  await shown(page, '上城湖滨店').click()
  await turnTo(page.getByRole('dialog', { name: '所属门店' }), '余杭良渚店')
  await shown(page, '确定').click()

  await page.getByRole('checkbox').click()
  await shown(page, '注册').click()
  await expectTab(page, '健康服务')
  const person = personByPhone('13912345678')!
  expect(person).toMatchObject({ name: '王桂芳', sex: '2' })
  expect(registrationOf(person.id)).toMatchObject({ storeId: 22 })
})
