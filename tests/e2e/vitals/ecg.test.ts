import type { Locator } from '@playwright/test'
import { MOTHER, personById } from '~demo/server/data/people'
import { ecgsOf } from '~demo/server/vitals/ecg'
import { expect, test } from '../app'

const PATIENCE = { timeout: 45_000 }

// The picture must come out the same on a screen with several dots to the pixel.
test.use({ deviceScaleFactor: 3 })

/** The size of a canvas or an image, and how far the red trace in it reaches. */
function traceIn(picture: Locator) {
  return picture.evaluate(async (element: HTMLCanvasElement | HTMLImageElement) => {
    const source = element instanceof HTMLImageElement ? await (await fetch(element.src)).blob() : element
    const bitmap = await createImageBitmap(source)
    const { width, height } = bitmap
    const pen = new OffscreenCanvas(width, height).getContext('2d')!
    pen.drawImage(bitmap, 0, 0)
    const { data } = pen.getImageData(0, 0, width, height)
    let [right, rise] = [0, 0]
    for (let dot = 0; dot < width * height; dot++) {
      if (data[4 * dot] - data[4 * dot + 1] > 100) {
        right = Math.max(right, dot % width / width)
        rise = Math.max(rise, 0.5 - Math.floor(dot / width) / height)
      }
    }
    return { height, right, rise }
  })
}

test('the wife records an ECG on her X3, watches it live and finds its picture in the report', async ({ app, page }) => {
  test.slow()
  await app.open('/package-health/pages/health-monitor/index?tabType=ecg', MOTHER)
  // The watch takes no measurement until it has delivered its readings.
  await page.waitForFunction(() => Object.keys(localStorage).some(key => key.includes('REPORT_TIME')), null, PATIENCE)
  await page.evaluate('demo.setX3Modes({ ecgSeconds: 5 })')

  await page.getByText('开始监测').click()
  await page.getByRole('dialog').getByText('开始监测').click()
  await expect(page.getByText('结束监测')).toBeVisible()
  await expect.poll(async () => (await traceIn(page.locator('canvas').first())).rise, { intervals: [200] }).toBeGreaterThan(0.1)

  await expect(page).toHaveURL(/historicalEcgReport/, PATIENCE)
  const [{ state, hrData, fileUrl }] = ecgsOf(personById(MOTHER))
  expect(fileUrl).toContain('uploaded')
  await expect(page.getByText(state, { exact: true })).toBeVisible()
  await expect(page.getByText(`${hrData}次/分`)).toBeVisible()

  const picture = page.locator(`img[src$="${fileUrl}"]`)
  await expect(picture).toBeVisible()
  const exported = await traceIn(picture)
  expect(exported.height).toBe(200)
  expect(exported.right).toBeGreaterThan(0.6)
  expect(exported.rise).toBeGreaterThan(0.15)
})
