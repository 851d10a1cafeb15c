/*
 * Changes settings of a 4G watch through its pages and checks that they were kept. Before each
 * test the father is given the binding of an X2, and the list of settings is opened as him. The
 * first test signs on the pad with raw touch events, the second follows two settings from the list
 * to their pages and back.
 */
import type { Page } from '@playwright/test'
import { FATHER, fourGBindingOf } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

const LIST = '/package-mine/pages/wear-mgmt/index'

test.beforeEach(({ app }) => {
  // Has to come before `open`, so that the app finds the 4G watch from its first request on.
  Object.assign(personById(FATHER), fourGBindingOf('X2', FATHER))
  return app.open(LIST, FATHER)
})

/** Draws a line with a finger, or only touches the pad. */
async function write(page: Page, length: number) {
  const { x, y } = (await page.getByRole('img', { name: '签名板' }).boundingBox())!
  const cdp = await page.context().newCDPSession(page)
  const at = { x: x + 60, y: y + 60 }
  await cdp.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [at] })
  // Moves in steps of 10 pixels: a length of 100 gives ten moves, a length of 0 none, so that the
  // pad is touched but nothing is drawn.
  for (let drawn = 10; drawn <= length; drawn += 10)
    await cdp.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ ...at, x: at.x + drawn }] })
  await cdp.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('the warning SMS goes off only with a signature', async ({ app, page }) => {
  const sms = page.getByRole('switch', { name: '预警短信' })
  const confirm = page.getByRole('button', { name: '确认' })
  await expect(sms).toBeChecked()
  await sms.click()
  await page.getByRole('button', { name: '确定' }).click()
  await write(page, 0)
  await confirm.click()
  await app.expectToast('签名板为空')

  // A line that is wiped again counts as none: the switch stays on until another is drawn and
  // confirmed.
  await write(page, 100)
  await page.getByRole('button', { name: '重置' }).click()
  await confirm.click()
  await expect(sms).toBeChecked()
  await write(page, 100)
  await confirm.click()
  await app.expectToast('设置成功')
  await page.reload()
  await expect(sms).toBeVisible()
  await app.settled()
  await expect(sms).not.toBeChecked()
})

test('a 4G watch’s list shows what its pages have set', async ({ page }) => {
  const row = (label: string) => page.getByRole('button', { name: label })
  await expect(row('久坐提醒')).toContainText('已关闭')
  await row('久坐提醒').click()
  await page.getByRole('switch', { name: '久坐提醒' }).click()
  await page.goBack()
  await expect(row('久坐提醒')).toContainText('已开启')

  await row('用药提醒').click()
  await page.getByRole('button', { name: '添加提醒时间' }).click()
  const sheet = page.getByRole('dialog', { name: '选择时间' })
  await turnTo(sheet, '20时')
  await sheet.getByText('确定').click()
  await page.getByRole('button', { name: '删除08:00' }).click()
  await page.getByRole('button', { name: '保存' }).click()
  await row('用药提醒').click()
  // Waited for first: once 20:00 is there, the absence of 08:00 is not just that of a list still
  // loading.
  await expect(page.getByRole('button', { name: '删除20:00' })).toBeVisible()
  await expect(page.getByRole('button', { name: '删除08:00' })).toHaveCount(0)
})
