/*
 * Checks what the reports show for weights with and without body values, and that corrections and
 * answers are kept. The weight tests prepare the father's stored records before a page opens, and
 * so rely on `recordsOf` handing out the stored objects themselves.
 */
import type { Page } from '@playwright/test'
import { RecordSource } from '@/domain/records/records'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { expect, test } from '../app'

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name })
const weights = () => recordsOf(personById(FATHER), 'weight')

test('a scale\'s weight opens its report and an index its advice, and the hip outlives a correction of the waist', async ({ app, page }) => {
  const weighed = weights().filter(({ body }) => body).at(-1)!
  // Both girths get known values, so that the end can tell the corrected one from the one that
  // must stay.
  Object.assign(weighed, { waist: 88, hipSize: 99 })
  await app.open(`/health/pages/weigthDetailManagerList/weigthDetailManagerList?type=3&userId=${FATHER}`, FATHER)
  await button(page, '管理').click()
  // Only a weight with body values mentions the body-fat rate, so the filter passes over those
  // without.
  await page.getByRole('checkbox').filter({ hasText: '体脂率' }).first().click()
  await button(page, '修改').click()

  await expect(page.getByRole('group', { name: '骨骼肌率' })).toContainText(`${weighed.body!.skeletalMuscleRate}%`)
  await button(page, /^体脂率/).click()
  await expect(page.getByText('饮食建议')).toBeVisible()
  await page.getByText('返回', { exact: true }).click()

  await button(page, '修改').click()
  await page.locator('input[aria-label="腰围数据"]').fill('86')
  await page.getByText('确定', { exact: true }).click()
  await app.expectToast('修改成功')
  await expect(page.getByText('腰围：86cm')).toBeVisible()
  // Just the waist may differ. The hip, the value and the source have to survive the correction,
  // and looking up by id ensures that it is still the same record.
  expect(weights().find(({ id }) => id === weighed.id)).toMatchObject({ waist: 86, hipSize: 99, value: weighed.value, source: weighed.source })
})

test('a weight that was entered by hand has a report of its BMI', async ({ app, page }) => {
  const byHand = weights().at(-1)!
  byHand.source = RecordSource.Own
  // Without body values the report can give only the BMI, and the body-fat group must be missing.
  byHand.body = undefined
  await app.open(`/health/pages/weightCheckIn/weightCheckInPage?userId=${FATHER}`, FATHER)
  await button(page, '查看报告').first().click()
  await expect(page.getByText(byHand.value.toFixed(2))).toBeVisible()
  await expect(page.getByText('本次测量未读取到您的体脂率等数据')).toBeVisible()
  await expect(page.getByRole('group', { name: 'BMI' })).toContainText('24')
  await expect(page.getByRole('group', { name: '体脂率' })).toBeHidden()
})

test('the monitor keeps the uric-acid profile of the person shown', async ({ app, page }) => {
  const answer = (name: string) => page.getByRole('radio', { name })
  // The father is signed in but the address names the mother, so the answers belong to the person
  // shown.
  await app.open(`/package-health/pages/health-monitor/index?userId=${MOTHER}&tabType=uric&sex=2`, FATHER)
  await button(page, '尿酸信息').click()
  await expect(answer('不饮酒')).toBeChecked()
  await answer('偶尔饮酒').click()
  await page.getByText('提 交').click()
  await app.expectToast('提交成功')
  // Opened anew, so that the answer has to come from what was submitted.
  await button(page, '尿酸信息').click()
  await expect(answer('偶尔饮酒')).toBeChecked()
})
