import type { Page } from '@playwright/test'
import { FATHER, personById } from '~demo/server/data/people'
import { recordsOf } from '~demo/server/records/records'
import { expect, test } from '../app'

const tap = (page: Page, text: string) => page.getByText(text, { exact: true }).click()
const field = (page: Page, label: string) => page.locator(`uni-input:has(input[aria-label="${label}"]) input`)

test('a glucose from the plan card is graded, rewarded and listed, and then stands on the card', async ({ app, page }) => {
  await app.open('/pages/health/index', FATHER)
  await page.getByRole('button', { name: '第2个计划' }).click()
  const card = page.locator('.card', { hasText: '测量上传' }).filter({ hasText: '血糖' })
  await card.getByText('手动输入').click()

  await field(page, '血糖数值').pressSequentially('.5')
  await field(page, '血糖数值').blur()
  await expect(field(page, '血糖数值')).toHaveValue('0.5')
  await field(page, '血糖数值').clear()
  await field(page, '血糖数值').pressSequentially('12..347')
  await expect(field(page, '血糖数值')).toHaveValue('12.34')
  await tap(page, '确定')
  await app.expectToast('请选择备注')
  await tap(page, '餐后')
  await tap(page, '确定')

  await expect(page.getByText('偏高')).toBeVisible()
  await expect(page.getByText('+10积分')).toBeVisible()
  await tap(page, '查看健康数据')
  await expect(page.getByText('用户上传').first()).toBeVisible()
  await expect(page.getByText('12.34')).toBeVisible()

  await page.goBack()
  await expect(card).toContainText('餐后血糖12.34')
})

test('fields correct themselves on the screen, and a weight that is far off asks first', async ({ app, page }) => {
  const weights = () => recordsOf(personById(FATHER), 'weight')
  const heavier = Math.ceil(weights().at(-1)!.value) + 11
  const count = weights().length
  await app.open(`/health/pages/addBloodManagerNew/addBloodManagerNew?option=3&userId=${FATHER}`, FATHER)

  // The cleaned text is the former one, so nothing but the field itself has changed.
  await expect(field(page, '身高数据')).toHaveValue('171')
  await field(page, '身高数据').press('End')
  await field(page, '身高数据').pressSequentially('5')
  await expect(field(page, '身高数据')).toHaveValue('171')
  await field(page, '体重数据').pressSequentially(`${heavier}.059`)
  await expect(field(page, '体重数据')).toHaveValue(`${heavier}.05`)

  for (const answer of ['返回修改', '确认提交']) {
    await expect(page.getByText('温馨提示')).toBeHidden()
    await tap(page, '确定')
    await tap(page, answer)
  }
  await expect(page.getByText('体重数值')).toBeVisible()
  expect(weights().slice(count)).toMatchObject([{ value: heavier + 0.05, height: 171, waist: undefined }])
})

test('a reading stays when its field is only touched, and loses no point that is typed', async ({ app, page }) => {
  const form = `/health/pages/addBloodManagerNew/addBloodManagerNew?option=12&userId=${FATHER}`
  const { id } = recordsOf(personById(FATHER), 'bloodOxygen').at(-1)!
  async function savedValue() {
    const request = page.waitForRequest(/healthData\/(?:add|edit)$/)
    await tap(page, '确定')
    return (await request).postDataJSON().dataValue
  }

  await app.open(`${form}&bean=${encodeURIComponent(JSON.stringify({ id, result: '97.5', testTime: '2026-06-16 08:00:00', upType: 2 }))}`, FATHER)
  await field(page, '血氧数值').click()
  expect(await savedValue()).toBe('97.5')

  await app.open(form)
  await field(page, '血氧数值').pressSequentially('97.5', { delay: 150 })
  expect(await savedValue()).toBe('97')
})
