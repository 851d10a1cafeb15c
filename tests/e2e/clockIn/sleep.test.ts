import dayjs from 'dayjs'
import { DAUGHTER, FATHER } from '~demo/server/data/people'
import { clockText, dayOf } from '~demo/server/data/readings/calendar'
import { lifeOf } from '~demo/server/data/readings/lives'
import { nightBefore } from '~demo/server/data/readings/sleep'
import { expect, test, testOnWednesday } from '../app'
import { turnTo } from '../wheels'

test('his night shows its stages under the finger', async ({ app, page }) => {
  await page.setViewportSize({ width: 390, height: 760 })
  await app.open('/health/pages/healthClockIn/healthClockIn?index=18', FATHER)
  // Today's night may not have ended yet.
  await page.getByLabel('上个月').click()
  await app.settled()
  const night = nightBefore(lifeOf({ id: FATHER })!, dayOf(+dayjs().subtract(1, 'month').startOf('month')))
  const box = (await page.getByLabel('睡眠分期图').boundingBox())!
  const margin = 20 * 390 / 750
  const clock = (time: number) => clockText(time).slice(-5)
  const [deep, dream] = ['deep', 'rem'].map((name) => {
    const { start, end } = night.stages.find(({ stage }) => stage === name)!
    const share = ((start + end) / 2 - night.start) / (night.end - night.start)
    return { range: `${clock(start)}–${clock(end)}`, x: box.x + margin + share * (box.width - 2 * margin), y: box.y + box.height / 2 }
  })
  const tooltip = page.getByRole('status')
  const screen = await page.context().newCDPSession(page)

  await screen.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: deep.x, y: deep.y }] })
  await expect(tooltip).toHaveText(new RegExp(`^深睡.+${deep.range}$`))
  await screen.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ x: dream.x, y: dream.y }] })
  await screen.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await expect(tooltip).toHaveText(new RegExp(`^眼动.+${dream.range}$`))

  await page.getByText('睡眠评分').evaluate(card => card.scrollIntoView())
  await expect(tooltip).toHaveCount(0)
  await app.settled()
  await page.mouse.click(deep.x, (await page.getByLabel('睡眠分期图').boundingBox())!.y + 20)
  await expect(tooltip).toContainText(deep.range)
})

testOnWednesday('the daughter enters her night by hand, and the marks and the tile follow', async ({ app, page }) => {
  const tile = page.getByRole('button', { name: /^睡眠\s*(去记录|\d)/ })
  const sheet = page.getByRole('dialog', { name: '选择时间' })
  const today = dayjs().format('YYYY-MM-DD')
  await app.open('/pages/health/index', DAUGHTER)
  await tile.click()
  await expect(page.getByLabel(`${today} 未打卡`)).toBeVisible()
  await page.getByText('手动打卡').click()

  for (const [row, entry] of [['请选择开始时间', '23时'], ['请选择结束时间', '5分']]) {
    await page.getByText(row).click()
    await turnTo(sheet, entry)
    await sheet.getByText('确定').click()
    await expect(sheet).toBeHidden()
  }
  await page.getByRole('radio', { name: '4星' }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText('7小时05分钟')).toBeVisible()

  await page.getByText('查看健康数据').click()
  await expect(page.getByLabel(`${today} 已打卡`)).toBeVisible()
  await expect(page.locator('.card', { hasText: '睡眠记录' })).toContainText('7小时05分钟')
  await expect(page.getByLabel('4星，共5星')).toBeVisible()
  await expect(page.getByText('手动打卡')).toHaveCount(0)

  await page.goBack()
  await expect(tile).toContainText('7小时5分')
})
