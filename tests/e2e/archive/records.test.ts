/*
 * Works through the lists of medical records. One test narrows a list step by step, by month,
 * finding and text, until one check is left, and opens its picture. The other opens a record's
 * papers, then deletes the records in one go and expects an empty list.
 */
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

const listOf = (dataType: number) => `/setting/pages/medicalExaminationList/medicalExaminationList?dataType=${dataType}&userId=${FATHER}`

test('a check is found by month, text and finding, and shows its sheet', async ({ app, page }) => {
  await app.open(listOf(15), FATHER)
  await expect(page.getByText('共25条')).toBeVisible()

  // The picker opens on this month.
  await page.getByText('全部', { exact: true }).click()
  await page.getByRole('dialog', { name: '选择月份' }).getByText('确定').click()
  // One digit only: the former total of 25 does not match, so this waits until the month has
  // narrowed the list.
  const inMonth = page.getByText(/^共\d条$/)
  await expect(inMonth).toBeVisible()

  await page.getByText('指标异常', { exact: true }).click()
  const findings = page.getByRole('dialog', { name: '选择指标异常' })
  await turnTo(findings, '是')
  await findings.getByText('确定').click()
  const searchBox = page.getByRole('searchbox')
  // Typed key by key, as the list may be redrawn between keys; the box must still have the focus
  // afterwards.
  await searchBox.pressSequentially('血脂')
  await expect(page.getByText('共1条')).toBeVisible()
  await expect(searchBox).toBeFocused()

  await page.getByText('检查项目：血脂四项').click()
  await page.getByRole('button', { name: '第1张图片' }).click()
  await expect(page.locator('#u-a-p img').first()).toBeAttached()
})

test('a record shows all its papers, and two records go at once', async ({ app, page }) => {
  await app.open(listOf(6), FATHER)
  await page.getByText('年度体检').click()
  await expect(page.getByRole('button', { name: /^第\d张图片$/ })).toHaveCount(7)
  // The PDF opens in a new window, so the wait for it begins before the click.
  const opened = page.waitForEvent('popup')
  await page.getByText('体检总结.pdf').click()
  expect((await opened).url()).toContain('/papers/summary.pdf')
  await page.goBack()

  await page.getByText('管理', { exact: true }).click()
  for (const row of await page.getByRole('checkbox').all())
    await row.click()
  await page.getByText('删除', { exact: true }).click()
  await page.getByText('确定', { exact: true }).click()
  await app.expectToast('删除成功')
  await expect(page.getByText('共0条')).toBeVisible()
  await expect(page.getByText('暂无数据')).toBeVisible()
})
