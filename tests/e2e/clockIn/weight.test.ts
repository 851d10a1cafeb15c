import { FATHER, personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { expect, test } from '../app'

test('the weight tile shows a new weight with its change, takes and deletes a body photo, and opens both web pages', async ({ app, page }) => {
  const button = (name: string | RegExp) => page.getByRole('button', { name })
  const heavier = String(Number((recordsOf(personById(FATHER), 'weight').at(-1)!.value + 0.5).toFixed(2)))
  await app.open('/pages/health/index', FATHER)
  await page.getByRole('group', { name: '健康打卡' }).getByRole('button', { name: /^体重/ }).click()

  await button(/^手动上传$/).click()
  await page.locator('input[aria-label="体重数据"]').fill(heavier)
  await page.getByText('确定', { exact: true }).click()
  await expect(page.getByText('查看健康数据')).toBeVisible()
  await page.goBack()
  const latest = page.getByRole('group', { name: '最新体重' })
  await expect(latest).toContainText(`${heavier}kg`)
  await expect(latest).toContainText('手动上传较上次0.50kg')

  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button('添加侧面照').click()])
  await chooser.setFiles({ name: 'side.png', mimeType: 'image/png', buffer: await latest.screenshot() })
  await expect(button('查看侧面照').locator('img')).toHaveAttribute('src', /\/uploaded\//)
  await button('删除侧面照').click()
  await expect(button('添加侧面照')).toBeVisible()

  const hosted = page.frameLocator('iframe:visible')
  await button('体重数据对比').click()
  await expect(hosted.getByRole('row', { name: /上一次/ })).toContainText('+0.5')
  await page.goBack()
  await button(/^内脏脂肪等级/).click()
  await expect(hosted.getByText('腹腔里脂肪的多少')).toBeVisible()
})
