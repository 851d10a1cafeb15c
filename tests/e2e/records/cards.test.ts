import type { Page } from '@playwright/test'
import { recordKinds } from '@/domain/records/records'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { expect, test } from '../app'
import { turnTo } from '../wheels'

const bean = Object.entries(recordKinds).map(([type, { name }]) => ({ type: Number(type), name }))
const cardsOf = (userId: number, index: number) => `/health/pages/healthManageMain/healthManageMain?bean=${encodeURIComponent(JSON.stringify(bean))}&index=${index}&userId=${userId}`
const block = (page: Page, name: string) => page.getByRole('group', { name, exact: true })

for (const [whose, userId] of [['own', FATHER], ['member\'s', MOTHER]] as const) {
  test(`each of the nine kinds has its ${whose} card, which loads once`, async ({ app, page }) => {
    const asked: string[] = []
    page.on('request', (request) => {
      if (request.url().includes('/healthData/') && request.method() === 'POST') {
        const body = request.postDataJSON()
        asked.push(`${request.url()} ${body.dataType} ${body.userId ?? body.id}`)
      }
    })
    await app.open(cardsOf(userId, bean[0].type), FATHER)
    for (const { type, name } of bean) {
      await page.getByRole('tab', { name, exact: true }).click()
      await expect.poll(() => asked.at(-1)).toContain(` ${type} ${userId}`)
      await expect(block(page, '结论分析')).toBeVisible()
      await app.settled()
      await expect(page.getByText('加载失败')).toHaveCount(0)
      await expect(page.locator('.bottom-bar').getByRole('button')).toHaveCount(userId === FATHER && type <= 3 ? 2 : 1)
    }
    expect(asked).toEqual([...new Set(asked)])
  })
}

test('a saved measuring plan shows on the card, and a tile opens its abnormal readings', async ({ app, page }) => {
  await app.open(cardsOf(FATHER, 2), FATHER)
  const saturday = page.locator('.plan-day', { hasText: '周六' })
  await expect(saturday).toContainText('未设置')
  await page.getByRole('button', { name: '设置计划' }).click()
  await page.getByRole('checkbox', { name: '周六' }).click()
  await page.getByText('添加自定义测量时间').click()
  await page.getByRole('button', { name: '请选择测量时间' }).click()
  await turnTo(page.getByRole('dialog', { name: '请选择测量时间' }), '12')
  await page.getByText('确定', { exact: true }).click()
  await page.getByRole('button', { name: '保存' }).click()
  await app.expectToast('添加成功')
  await expect(saturday).toContainText('完成')
  await page.getByRole('button', { name: '设置计划' }).click()
  await expect(page.getByRole('button', { name: '12:00' })).toBeVisible()
  await page.goBack()

  await block(page, '血压情况').getByRole('tab', { name: '周' }).click()
  const tile = page.locator('.metric-cell', { hasText: '高血压' })
  await app.settled()
  const count = Number.parseInt(await tile.textContent() ?? '')
  await tile.getByText('查看异常').click()
  await expect(page.getByText(`（共${count}次）`)).toBeVisible()
  await expect(page.getByText('163/98')).toBeVisible()
})
