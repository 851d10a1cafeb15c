/*
 * Follows two sign-ups from the offer to the person's own records. The first starts at a home tool
 * and ends with a written-off code under the used tab; the second is a volunteer's request, which
 * stays pending. Both lean on the demo back end, which runs in the test's own process.
 */
import { WALK_ID } from '~demo/server/activities/storeActivities'
import { FATHER } from '~demo/server/data/people'
import { allTools, toolChoices } from '~demo/server/home/homeMenu'
import { expect, test } from '../app'

test('a home tool leads to a store activity, whose code the store writes off', async ({ app, page }) => {
  const tool = allTools('').find(({ linkAddress }) => linkAddress?.endsWith(`?bizId=${WALK_ID}`))!
  // Changes the demo server's data directly, so it must come before the home tab is opened.
  toolChoices.push({ personId: FATHER, toolIds: [tool.id] })
  await app.open('/pages/home/index', FATHER)
  await page.getByText(tool.name).click()

  await page.getByLabel('播放视频').first().click()
  // The duration is NaN until the video's metadata has loaded, hence the poll.
  await expect.poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.duration)).toBeGreaterThan(5)
  await page.getByText('关闭').click()
  await page.getByText('立即报名').click()
  await page.getByText('查看活动参与码').click()
  await expect(page.getByLabel('二维码')).toBeVisible()
  // Passed as a string, it runs in the page, where `demo` lives.
  await page.evaluate('demo.writeOffCode()')
  await expect(page.getByText('核销码已使用')).toBeVisible()

  await app.open('/pages/mine/index')
  await page.getByText('报名记录').click()
  await page.getByRole('tab', { name: '已使用' }).click()
  await expect(page.locator('.card').first()).toContainText('湖畔晨练健步走')
})

test('a volunteer\'s sign-up shows in his records', async ({ app, page }) => {
  await app.open('/program/pages/serviceActivities/ServiceActivitiesPage?userId=1001', FATHER)
  await page.getByText('社区晨练').click()
  await page.getByText('报名志愿者').click()
  await page.getByText('提交', { exact: true }).click()
  await app.expectToast('提交成功')
  await expect(page.locator('.card', { hasText: '社区晨练' })).toContainText('已申请')
  await page.getByText('查看活动记录').click()
  await expect(page.locator('.card').first()).toContainText('待审核')
})
