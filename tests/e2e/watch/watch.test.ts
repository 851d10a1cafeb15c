/*
 * Follows a heart rate from the watch to the screen: the link comes up without a tap, the reading
 * reaches the back end, and the tile changes to it. Uploads and Bluetooth log are read straight
 * from the back end's modules, which must therefore run in the process of the test.
 */
import dayjs from 'dayjs'
import { FATHER, personById } from '~demo/server/data/people'
import { newestReading } from '~demo/server/data/readings'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { bluetoothLog } from '~demo/server/watch/routes'
import { expect, test } from '../app'

/** An idle machine needs about 13 seconds. */
const PATIENCE = { timeout: 45_000 }

test('the watch connects by itself, and the health tab shows what it has measured', async ({ app, page }) => {
  test.slow()
  await app.open('/pages/health/index', FATHER)
  const tile = page.getByRole('button', { name: /^心率.*次\/分.*\d\d:\d\d$/ })
  await expect(tile).toBeVisible()
  const before = await tile.textContent()
  // Counted only from here, when the page is open: a further load would mean that the tile needed
  // a reload.
  let loads = 0
  page.on('load', () => loads++)
  await expect(page.getByRole('group', { name: '设备与健康状态' })).toContainText('已连接', PATIENCE)

  await expect.poll(() => uploadedReadings.some(({ personId, type }) => personId === FATHER && type === 'heartRate'), PATIENCE).toBe(true)
  const { time, value } = newestReading(personById(FATHER), 'heartRate')!
  const shown = `${value}次/分${dayjs(time).format('YYYY-MM-DD HH:mm')}`
  // At most two minutes old and not on the tile before, so it is a new reading.
  expect(Date.now() - time).toBeLessThan(120_000)
  expect(before).not.toContain(shown)
  await expect(tile).toContainText(shown)
  expect(loads).toBe(0)

  await expect.poll(() => bluetoothLog.map(({ message }) => message), PATIENCE)
    .toEqual(expect.arrayContaining(['开始连接手表蓝牙', '设备初始化完成', '健康数据上报流程开始', '健康数据上报流程完成']))
})
