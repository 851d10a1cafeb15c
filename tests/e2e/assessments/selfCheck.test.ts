/*
 * Does the self-check twice with different symptoms and reads the comparison that the second
 * result gives. Both runs must then stand in the records.
 */
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('a second self-check tells what is new and what has improved, and both are kept', async ({ app, page }) => {
  // The last match is taken, as former pages may still be in the document.
  const questionnaire = page.frameLocator('uni-page iframe').last()
  const shown = (text: string) => page.getByText(text, { exact: true }).locator('visible=true').last()

  async function check(...symptoms: string[]) {
    await app.open('/package-health-self/pages/healthSelfInspectionMain/healthSelfInspectionMain', FATHER)
    await shown('开始自检').click()
    await shown('提交').click()
    for (const symptom of symptoms)
      await questionnaire.getByText(symptom).click()
    await questionnaire.getByText('提交').click()
    await expect(shown('调理方向')).toBeVisible()
  }

  await check('头晕头痛', '便秘')
  // Against the first run, 口干口渴 is new, 便秘 remains and 头晕头痛 is gone: one new, one still to
  // improve, one improved.
  await check('便秘', '口干口渴')
  await shown('待改善').click()
  await expect(shown('新增1项')).toBeVisible()
  await expect(shown('口干口渴')).toBeVisible()
  await expect(shown('待改善1项')).toBeVisible()
  await expect(shown('已改善1项')).toBeVisible()

  await app.open('/package-health-self/pages/healthSelfInspectionRecords/healthSelfInspectionRecords', FATHER)
  await expect(page.getByText('症状2项')).toHaveCount(2)
})
