import type { Locator } from '@playwright/test'
import { Buffer } from 'node:buffer'
import { readFileSync } from 'node:fs'
import { FATHER, personById } from '~demo/server/data/people'
import { pdfOf } from '~demo/server/files/pdf'
import { signedBy } from '~demo/server/services/signedServices'
import { expect, test } from '../app'

const PICTURE = { name: '药盒.png', mimeType: 'image/png', buffer: readFileSync('src/static/logo.png') }
const REPORT = { name: '体检报告.pdf', mimeType: 'application/pdf', buffer: Buffer.from(pdfOf({ title: '体检报告', lines: [] })) }

test('a package is searched, agreed to, answered, paid at the second try and found among the records once', async ({ app, page }) => {
  test.slow()
  const button = (name: string) => page.getByRole('button', { name })
  async function pick(opener: Locator, file: typeof PICTURE) {
    const chooser = page.waitForEvent('filechooser')
    await opener.click()
    await (await chooser).setFiles(file)
  }

  await app.open('/setting/pages/chooseSignProject/chooseSignProject', FATHER)
  await page.getByText('请输入项目名称').click()
  await page.getByRole('searchbox').fill('血压')
  await page.getByRole('link', { name: /血压管理季度包/ }).click()
  await button('立即签约').click()

  const agree = button('我已阅读并同意以上条款')
  // Too early. The second tap waits until the button is enabled.
  await agree.click({ force: true })
  await agree.click()

  const question = (text: string) => page.getByRole('group', { name: text })
  await question('您平时的活动量').getByText('每天散步').click()
  await question('是否有药物过敏').getByText('没有').click()
  await pick(question('请拍下正在吃的药').getByLabel('添加图片'), PICTURE)
  await expect(question('请拍下正在吃的药').getByLabel('第1张图片', { exact: true })).toBeVisible()
  await page.evaluate(() => scrollTo(0, 0))
  await expect(question('请上传最近的体检报告')).not.toBeInViewport()
  await button('提交并签约').click()
  await expect(question('请上传最近的体检报告')).toBeInViewport({ ratio: 1 })
  await question('请上传最近的体检报告').getByText('选择文件').click()
  await pick(page.getByRole('dialog').getByText('选择文件', { exact: true }), REPORT)
  await expect(question('请上传最近的体检报告')).toContainText('体检报告.pdf')

  const wallet = page.locator('uni-actionsheet')
  await button('提交并签约').click()
  await wallet.getByText('失败').click()
  await app.expectToast('未收到支付结果，如已支付请先查看订单')
  await button('提交并签约').click()
  await button('再次下单').click()
  await wallet.getByText('支付成功').click()
  await expect(page.getByText('签约成功')).toBeVisible()
  expect(signedBy(personById(FATHER)).filter(({ packageId, status }) => packageId === 1 && status === 1)).toHaveLength(2)

  await button('查看签约记录').click()
  await page.getByRole('link', { name: /血压管理季度包.*已签约/ }).first().click()
  await expect(page.getByText('次数：3/3次')).toBeVisible()
})
