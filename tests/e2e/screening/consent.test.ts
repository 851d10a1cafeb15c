import { DAUGHTER, PRINTED_CODES } from '~demo/server/data/cast'
import { expect, test } from '../app'

test('a code leads over the signed consent and the questions to the lab sheets', async ({ app, page }) => {
  const shown = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
  await app.open('/setting/pages/AICancer/AICancer', DAUGHTER)
  await shown('立即购买').click()
  await shown('兑换码').click()
  await shown('去兑换').click()
  await page.getByLabel('兑换码开通').fill(PRINTED_CODES.screening)
  await page.getByRole('checkbox').click()
  await shown('确认').click()

  // What is missing comes into view.
  await expect(shown('点击进入签名页')).not.toBeInViewport()
  await shown('提 交').click()
  await expect(shown('点击进入签名页')).toBeInViewport({ ratio: 1 })
  await shown('点击进入签名页').click()
  const pad = page.getByRole('img', { name: '签名板' })
  // A click waits until the sheet has come to rest.
  await pad.click()
  const { x, y } = (await pad.boundingBox())!
  await page.mouse.move(x + 40, y + 40)
  await page.mouse.down()
  await page.mouse.move(x + 120, y + 90, { steps: 8 })
  await page.mouse.up()
  await page.getByRole('dialog').getByText('确认').click()
  await expect(page.getByLabel('您的签名')).toBeVisible()
  await page.getByRole('checkbox').click()
  await shown('提 交').click()
  await app.expectToast('提交成功')

  await shown('提 交').click()
  await expect(page.getByLabel('您的年龄')).toBeInViewport()
  await page.getByLabel('您的年龄').fill('39')
  await page.getByLabel('身高', { exact: true }).fill('162')
  await page.getByLabel('体重', { exact: true }).fill('55')
  // The harmless answers: the first of single choices, and "none of them" at the end of the others. They bring no further questions.
  for (const choice of await page.locator('.form-place.card [role=radio]:first-child, .form-place.card [role=checkbox]:last-child').all())
    await choice.click()
  await shown('提 交').click()
  await shown('下一步').click()
  await expect(page.getByRole('button', { name: '上传检验单' })).toBeVisible()
})
