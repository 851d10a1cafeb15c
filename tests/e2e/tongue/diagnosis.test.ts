import { DAUGHTER, FATHER, PRINTED_CODES } from '~demo/server/data/cast'
import { tongueOrders } from '~demo/server/tongue/orders'
import { expect, test } from '../app'

test('a scanned code opens a tongue diagnosis, whose two photos become a report', async ({ app, page }) => {
  const shown = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
  await app.open('/setting/pages/tongueDiagnosis/tongueDiagnosis', DAUGHTER)
  // Before the offer has come, a tap does nothing.
  await app.settled()
  await shown('开始舌诊').click()
  await shown('兑换码').click()
  await shown('去兑换').click()

  await page.evaluate(`demo.setNextScan('${PRINTED_CODES.tongue}')`)
  await page.getByLabel('扫码').click()
  await expect(page.getByLabel('兑换码开通')).toHaveValue(PRINTED_CODES.tongue)
  await page.getByRole('checkbox').click()
  await shown('确认').click()
  await app.expectToast('兑换成功')

  // Under this name the report needs no answers.
  await page.getByLabel('姓名').fill('无需问诊')
  await shown('开始诊断').click()
  await page.getByLabel('关闭').click()
  await page.getByLabel('拍照').click()
  await app.expectToast('舌面拍照成功')
  // After each photo the shutter rests for a moment.
  await expect.poll(async () => {
    await page.getByLabel('拍照').click({ timeout: 1000 }).catch(() => {})
    return shown('提交').isVisible()
  }).toBe(true)
  await shown('提交').click()
  await expect.poll(() => tongueOrders.at(-1)!.workingSince).toBeTruthy()
  tongueOrders.at(-1)!.workingSince! -= 10_000
  await expect(shown('舌象辨识')).toBeVisible()
})

test('diagnoses of two people are told apart, also side by side', async ({ app, page }) => {
  Object.assign(tongueOrders.find(({ id }) => id === 11)!, { realName: '林秀英', sex: 2 })
  const shown = (text: string) => page.getByText(text, { exact: true }).filter({ visible: true })
  await app.open('/setting/pages/tongueRecords/tongueRecords', FATHER)
  await expect(shown('林秀英')).toHaveCount(1)
  await shown('陈建国').first().click()
  await shown('对比').click()
  await shown('选择对比报告').click()
  await shown('林秀英').click()
  await expect(shown('取消对比')).toBeVisible()
  await expect(shown('陈建国')).toBeVisible()
  await expect(shown('林秀英')).toBeVisible()
})
