import type { Page } from '@playwright/test'
import { FATHER, PASSWORD, personById, SMS_CODE } from '~demo/server/data/people'
import { expect, test } from '../app'

const LOGIN = '/package-login/pages/login/index'
const SETTINGS = '/package-mine/pages/setting/index'
const PHONE = '13800000001'
const NEW_PASSWORD = 'chunxia88'

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true }).last().click()
const fill = (page: Page, label: string, text: string) => page.getByLabel(label, { exact: true }).filter({ visible: true }).fill(text)

async function setNewPassword(page: Page) {
  await expect(page.getByText('设置密码')).toBeVisible()
  await fill(page, '手机号', PHONE)
  await tap(page, '获取验证码')
  await expect(page.getByText(/^\d+s$/)).toBeVisible()
  await fill(page, '验证码', SMS_CODE)
  await fill(page, '设置密码', NEW_PASSWORD)
  await tap(page, '确定')
  await expect(page.getByText('设置密码')).toBeHidden()
}

async function signOut(page: Page) {
  await tap(page, '退出登录')
  await tap(page, '确定')
  await expect(page).toHaveURL(new RegExp(LOGIN))
}

async function signIn(page: Page, password: string) {
  await fill(page, '手机号', PHONE)
  await fill(page, '密码', password)
  await page.getByRole('checkbox', { name: '同意协议' }).check()
  await tap(page, '登录')
}

test('a changed password signs in, and the old one no longer does', async ({ app, page }) => {
  app.allow(/customer\/login 手机号或密码错误/)
  await app.open(SETTINGS, FATHER)
  await tap(page, '账号与安全')
  await tap(page, '修改密码')
  await setNewPassword(page)
  await page.goBack()
  await signOut(page)

  await signIn(page, PASSWORD)
  await app.expectToast('手机号或密码错误')
  await signIn(page, NEW_PASSWORD)
  await expect(page).toHaveURL(/pages\/health\/index/)
})

test('whoever has forgotten his password sets a new one from the login page', async ({ app, page }) => {
  await app.open(LOGIN)
  await tap(page, '忘记密码')
  await expect(page.locator('uni-page-head')).toContainText('忘记密码')
  await setNewPassword(page)

  await signIn(page, NEW_PASSWORD)
  await expect(page).toHaveURL(/pages\/health\/index/)
})

test('signing out ends on the login page and keeps only the paired devices and whose notifications come here', async ({ app, page }) => {
  await app.open('/pages/mine/index', FATHER)
  await expect(page.getByText(personById(FATHER).name).first()).toBeVisible()
  await page.evaluate(key => localStorage.setItem(key, '[]'), `pairedDevices__${FATHER}`)
  await tap(page, '设置')
  await signOut(page)

  await app.settled()
  expect(await page.evaluate(() => Object.keys(localStorage).sort())).toEqual([`pairedDevices__${FATHER}`, 'push-user'])
})
