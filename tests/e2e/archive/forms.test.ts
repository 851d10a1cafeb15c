/*
 * Fills in the form for a medical check, with a month, a finding and a picture, and expects the
 * new entry in the list it started from.
 */
import { readFileSync } from 'node:fs'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

const PICTURE = { name: '化验单.png', mimeType: 'image/png', buffer: readFileSync('src/static/logo.png') }

test('a check is added to its list with its finding and its sheet', async ({ app, page }) => {
  await app.open('/setting/pages/medicalExaminationList/medicalExaminationList?userId=1001&dataType=15', FATHER)
  await page.getByRole('button', { name: '上传检查记录' }).click()
  await page.getByText('请选择检查时间').click()
  await page.getByRole('button', { name: '确定' }).click()
  await page.getByLabel('检查机构').fill('社区医院')
  // An ampersand, a space and a percent sign would come back altered if the text were put into an
  // address unencoded.
  await page.getByLabel('检查项目').fill('甲&乙 100%')
  await page.getByRole('radio', { name: '否' }).click()
  await page.getByLabel('添加文件').click()
  // Listening starts before the click, so the chooser cannot open unnoticed.
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('选择文件', { exact: true }).click()
  await (await chooser).setFiles(PICTURE)
  await expect(page.getByText(PICTURE.name)).toBeVisible()
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('检查项目：甲&乙 100%')).toBeVisible()
})
