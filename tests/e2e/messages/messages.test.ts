import { FATHER } from '~demo/server/data/people'
import { expect, testOnWednesday } from '../app'

testOnWednesday('messages and chats are counted on the tabs until they are read', async ({ app, page }) => {
  await app.open('/pages/mine/index', FATHER)
  const messages = page.getByRole('button', { name: '消息', exact: true })
  await expect(messages).toHaveText('3')

  await page.getByRole('button', { name: '系统消息' }).tap()
  await page.getByText('社区健步走活动').tap()
  // The list holds the whole text as well.
  await expect(page).toHaveURL(/systemMsgDetail/)
  await expect(page.getByText('请穿防滑的鞋，带好水杯。').last()).toBeVisible()
  await page.goBack()
  await expect(page.getByText('社区健步走活动')).toBeVisible()
  await page.goBack()
  await expect(messages).toHaveText('2')

  await messages.tap()
  const chat = page.frameLocator('iframe')
  await chat.getByText('周静').tap()
  await expect(page.locator('.uni-page-head')).toContainText('周静')
  await chat.getByLabel('消息').fill('血压有点高')
  await chat.getByText('发送').tap()
  await expect(chat.getByText('请先静坐五分钟再量一次')).toBeVisible()
  await page.locator('.uni-page-head-btn').tap()
  await expect(messages).toHaveText('1')
})

testOnWednesday('a row that is pushed far enough uncovers its deletion', async ({ app, page }) => {
  await app.open('/chat/pages/systemMsg/systemMsg', FATHER)
  const row = page.getByRole('button').filter({ hasText: '社区健步走活动' })
  const push = async (distance: number) => {
    const { x, y } = (await row.boundingBox())!
    const finger = await page.context().newCDPSession(page)
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...at: number[]) =>
      finger.send('Input.dispatchTouchEvent', { type, touchPoints: at.map(moved => ({ x: x + 250 - moved, y: y + 20 })) })
    await touch('touchStart', 0)
    for (const part of [0.25, 0.5, 0.75, 1])
      await touch('touchMove', distance * part)
    await touch('touchEnd')
  }
  const left = async () => Math.round((await row.boundingBox())!.x)
  const closed = await left()

  await push(80)
  await expect.poll(left).toBe(closed - 150)
  await push(-100)
  await expect.poll(left).toBe(closed)
  await push(70)
  await expect.poll(left).toBe(closed)

  await push(80)
  await expect.poll(left).toBe(closed - 150)
  await page.getByRole('button', { name: '删除' }).nth(1).tap()
  await app.expectToast('删除成功')
  await expect(row).toHaveCount(0)
})
