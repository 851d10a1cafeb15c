/*
 * Aborts the uploads of an X3 until the app has tried one, reloads the page, lets them through
 * again and expects readings of all six types.
 */
import { MOTHER } from '~demo/server/data/people'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { expect, test } from '../app'

const PATIENCE = { timeout: 45_000 }
const UPLOADS = '**/data/upload'

/**
 * Without duplicates and sorted, so that the order of arrival doesn't matter.
 */
const uploadedTypes = () => [...new Set(uploadedReadings.filter(({ personId }) => personId === MOTHER).map(({ type }) => type))].sort()

test('the X3 connects and reports by itself, and what it gave up while the network was down arrives after a restart', async ({ app, page }) => {
  test.slow()
  app.allow(/data\/upload|ERR_FAILED|X3健康数据上报失败/)
  await page.route(UPLOADS, route => route.abort())
  // Set up before the app opens, so that an early upload is not missed.
  const firstUpload = page.waitForRequest(UPLOADS, PATIENCE)
  await app.open('/pages/health/index', MOTHER)
  await firstUpload
  await page.reload()
  expect(uploadedTypes()).toEqual([])

  await page.unroute(UPLOADS)
  await expect.poll(uploadedTypes, PATIENCE).toEqual(['bloodOxygen', 'bloodPressure', 'heartRate', 'sleep', 'steps', 'temperature'])
})
