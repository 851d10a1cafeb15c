/*
 * Takes alarms from their cause to the map. One test draws a safe area with search and slider,
 * lets the watch walk out of it, and measures that the alarm stands outside the circle. The other
 * sets off a fall and looks it up. The watch is moved through the page's `demo` object.
 */
import { FATHER, fourGBindingOf } from '~demo/server/data/cast'
import { personById, UNCLE } from '~demo/server/data/people'
import { expect, test } from '../app'

test('a wearer draws his safe area, and the watch that leaves it raises an alarm on the map', async ({ app, page }) => {
  // The watch is bound in the back end before the app opens, so the page already finds it when it
  // loads the father.
  Object.assign(personById(FATHER), fourGBindingOf('ZE12', FATHER))
  await app.open('/package-mine/pages/area-setting/index', FATHER)
  await page.getByText('新增安全守护').last().click()

  await page.getByText('选择当前位置').click()
  await expect(page.getByText('浙江省杭州市西湖区文三路128号')).toBeVisible()
  await page.getByText('重新选择').click()
  await page.getByLabel('搜索地点').fill('老年大学')
  await page.keyboard.press('Enter')
  await page.getByText('老年大学').click()
  await expect(page.getByText(/西湖区\S+街\d+号|西湖区\S+路\d+号/)).toBeVisible()

  // `uni-page:visible` leaves out the maps of pages that are still in the document behind this
  // one.
  const circle = page.locator('uni-page:visible [aria-label="地图"] .rounded-full').first()
  const before = (await circle.boundingBox())!.width
  const handle = (await page.locator('.wd-slider__button-wrapper').boundingBox())!
  const cdp = await page.context().newCDPSession(page)
  const at = { x: handle.x + handle.width / 2, y: handle.y + handle.height / 2 }
  await cdp.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [at] })
  await cdp.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [{ ...at, x: at.x + 25 }] })
  // Polled while the finger is still down: the circle has to grow during the drag, not just on
  // release. 25 px to the right must more than triple its width.
  await expect.poll(async () => (await circle.boundingBox())!.width).toBeGreaterThan(3 * before)
  await cdp.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })

  await page.getByText('本人', { exact: true }).click()
  await page.getByText('确认', { exact: true }).click()
  await app.expectToast('设置成功')
  await expect(page.getByRole('switch', { name: '安全区域守护' })).toBeChecked()

  await page.evaluate('demo.walkWatch(2500)')
  await page.getByText('查看越界记录').click()
  await page.getByText('查看位置').first().click()
  const alarm = (await page.getByRole('img', { name: '告警地点' }).boundingBox())!
  const area = (await page.locator('uni-page:visible [aria-label="地图"] .rounded-full').first().boundingBox())!
  // The vector from the circle's centre to the foot of the alarm's marker, in px. Half the
  // circle's width is its radius, so a longer vector means that the alarm lies outside.
  const [x, y] = [alarm.x + alarm.width / 2 - area.x - area.width / 2, alarm.y + alarm.height - area.y - area.height / 2]
  expect(Math.hypot(x, y)).toBeGreaterThan(area.width / 2)

  // Kept from the alarm's map, because the device page must later name the same place.
  const address = await page.getByText(/浙江省/).last().textContent()
  await app.open('/package-health-self/pages/device-detail/index?deviceType=wearable')
  await page.getByText('查看手表位置').click()
  await expect(page.getByText(address!)).toBeVisible()
})

test('a fall appears in the records and on the map', async ({ app, page }) => {
  await app.open('/package-mine/pages/area-fall-setting/index', UNCLE)
  await expect(page.getByText('当前:4级')).toBeVisible()
  // The controls come with the code for watches, which the app fetches late.
  await page.waitForFunction('demo.fall')
  await page.evaluate('demo.fall()')
  await page.getByText('告警记录').click()
  await expect(page.getByText('跌倒告警', { exact: true }).nth(3)).toBeVisible()
  await page.getByText('查看位置').first().click()
  await expect(page.getByRole('img', { name: '告警地点' })).toBeVisible()
  // Only its presence is asked for, as this marker needn't be in view.
  await expect(page.getByRole('img', { name: '我的位置' })).toBeAttached()
})
