import { FATHER, personById } from '~demo/server/data/people'
import { expect, test } from '../app'

const PATIENCE = { timeout: 45_000 }

test('the father unbinds his watch, with and without a reset, and binds it again', async ({ app, page }) => {
  test.slow()
  // Without an emergency contact, a binding leads on to the form that asks for one.
  await app.open('/pages/mine/index', FATHER)
  await page.getByText('健康物联').click()
  const name = personById(FATHER).watchName!
  const card = page.getByRole('group', { name })
  const dialog = page.getByRole('dialog')

  for (const resets of [false, true]) {
    await expect(card).toContainText('已连接', PATIENCE)
    await card.getByText(name).click()
    await page.getByRole('button', { name: '解绑设备' }).click()
    if (resets)
      await page.getByRole('checkbox', { name: '解绑后恢复出厂设置' }).click()
    await dialog.getByRole('button', { name: '确认解绑' }).click()
    await dialog.filter({ hasText: resets ? '无法找回' : '将会保留' }).getByRole('button', { name: '确认解绑' }).click()
    await app.expectToast('解绑成功')
    await expect(card).toContainText('蓝牙已断开')
    expect(personById(FATHER).deviceType).toBeNull()

    await card.getByText('重新绑定').click()
    await dialog.getByRole('button', { name: '绑定' }).click()
    await expect(card).toContainText('已绑定')
  }
  await expect(card).toContainText('已连接', PATIENCE)
})
