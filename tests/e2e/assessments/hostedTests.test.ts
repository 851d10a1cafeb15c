/*
 * Runs two questionnaires that live in a frame inside the app's page. Each is answered and
 * submitted within the frame, and its closing button must bring the app outside back to the home
 * tab.
 */
import { FATHER } from '~demo/server/data/people'
import { expect, test } from '../app'

test('a survey says which question is open, shows its result and document, and closes', async ({ app, page, context }) => {
  const survey = page.frameLocator('uni-page iframe')
  await app.open('/package-health-self/pages/healthSelfTestH5/healthSelfTestH5?surveyId=1', FATHER)
  const answers = survey.getByText('有时', { exact: true })
  // Only the first question is answered, so the alert must name the second.
  await answers.first().click()
  await survey.getByText('提交').click()
  await expect(survey.getByRole('alert')).toHaveText('第2题还没有回答')
  for (const answer of await answers.all())
    await answer.click()
  await survey.getByText('提交').click()
  await expect(survey.getByRole('heading', { name: '您的得分：50分' })).toBeVisible()

  // `Promise.all` gets its items in order, so the wait for the new tab begins before the click.
  const [document] = await Promise.all([context.waitForEvent('page'), survey.getByText('查看PDF报告').click()])
  await document.close()
  await survey.getByText('完成').click()
  await expect(page).toHaveURL(/pages\/home\/index$/)
})

test('a finished psychological test closes its page', async ({ app, page }) => {
  const psychTest = page.frameLocator('uni-page iframe')
  const link = 'pages/opausalMain/index?type=5&sex=1&userId=1001&identification=weixin'
  // The link has a query of its own. Unencoded, its `&` would end the `link` parameter and hand
  // `sex` and `userId` to the outer page.
  await app.open(`/package-health-self/pages/healthSelfTestDetailH5/healthSelfTestDetailH5?link=${encodeURIComponent(link)}`, FATHER)
  const answers = psychTest.getByText('从不', { exact: true })
  // This click waits until the questions are drawn; `all()` takes what is there without waiting.
  await answers.first().click()
  for (const answer of await answers.all())
    await answer.click()
  await psychTest.getByText('提交').click()
  await expect(psychTest.getByRole('heading', { name: '0分 状态良好' })).toBeVisible()
  await psychTest.getByText('完成').click()
  await expect(page).toHaveURL(/pages\/home\/index$/)
})
