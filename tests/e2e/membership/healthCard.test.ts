import type { Page } from '@playwright/test'
import { FATHER, FATHERS_HEALTH_CARD, MOTHER } from '~demo/server/data/cast'
import { toolChoices } from '~demo/server/home/homeMenu'
import { father, mother } from '~demo/server/membership/rights/idCards'
import { expect, test, testOnWednesday } from '../app'

const shown = (page: Page, text: string) => page.getByText(text, { exact: true }).filter({ visible: true })

/** Through both notices and the form, up to its button. */
async function orderCard(page: Page, idCard: string) {
  await shown(page, '确认无上述问题').click()
  await page.getByRole('button', { name: '同意并继续(0s)' }).click()
  await page.getByLabel('身份证号').fill(idCard)
  await shown(page, '请选择所在地区').click()
  await page.getByRole('dialog').getByText('确定').click()
  await page.getByLabel('详细地址').fill('文三路128号')
  await page.getByRole('checkbox').click()
  await shown(page, '确认').click()
}

test('a code opens a health service card for its holder, once', async ({ app, page }) => {
  await app.open('/setting/pages/tongueExchangeCodeList/tongueExchangeCodeList?codeType=8&type=0', FATHER)
  await shown(page, '我知道了').click()
  await shown(page, '去兑换').click()
  await orderCard(page, father.idCard)

  await expect(page.getByLabel('兑换码')).toHaveValue(FATHERS_HEALTH_CARD)
  await page.getByRole('checkbox').click()
  await shown(page, '立即兑换').click()
  await app.expectToast('兑换成功')
  await expect(shown(page, '观察中')).toBeVisible()
  await page.goBack()
  await expect(shown(page, '已兑换')).toBeVisible()
})

testOnWednesday('a card that ends soon is renewed from its page, which then leads to the doctor', async ({ app, page }) => {
  toolChoices.push({ personId: MOTHER, toolIds: [9] })
  await app.open('/pages/home/index', MOTHER)
  // Points have arrived from her friends.
  await shown(page, '我知道了').click()
  await shown(page, '健康服务卡').click()
  await shown(page, '立即续费').click()
  await shown(page, '我知道了').click()
  await shown(page, '立即购买').click()
  await orderCard(page, mother.idCard)

  await shown(page, '确认支付').click()
  await page.locator('uni-actionsheet').getByText('支付成功').click()
  await expect(shown(page, '2025-06-22 ~2027-06-22')).toBeVisible()
  await expect(shown(page, '立即续费')).toBeHidden()
  await shown(page, '查看服务').click()
  await expect(page.frameLocator('iframe').getByText('今天值班的是全科医生周敏')).toBeVisible()
})
