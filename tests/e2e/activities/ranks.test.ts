/*
 * Takes two roads to the step boards, the step tile of the health tab and a link of the mine tab,
 * and checks that both show the father at one place. The place text read on the first road is
 * looked for on the second.
 */
import { FATHER, personById } from '~demo/server/data/people'
import { latestDailySteps } from '~demo/server/data/readings'
import { expect, test } from '../app'

test('the step tile and the mine tab lead to the same place on the boards', async ({ app, page }) => {
  await app.open('/pages/health/index', FATHER)
  await page.getByText('步数', { exact: true }).click()
  await page.getByText('月', { exact: true }).click()
  await expect(page.getByText('本月概览')).toBeVisible()
  await page.getByRole('tab', { name: '文三社区' }).click()
  await expect(page.locator('.own-rank')).toContainText(`${latestDailySteps(personById(FATHER))}步`)
  // `textContent` does not retry; the step check before it has already waited for the row.
  const [place] = (await page.locator('.own-rank').textContent())!.match(/第\d+名/)!

  await app.open('/pages/mine/index')
  await page.getByText('前往查看').click()
  await page.getByRole('tab', { name: '文三社区' }).click()
  await expect(page.locator('.rank-entry', { hasText: '陈建国' })).toContainText(place)
})
