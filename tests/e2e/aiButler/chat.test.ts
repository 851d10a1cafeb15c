/*
 * Asks the AI butler a question from the home tab and looks at the answer while it is still
 * coming. The test stops the demo server's stream at two points: within the thinking, and at the
 * first bold text after the table. It runs once for each system, since the two send the request in
 * different ways.
 */
import { BLOOD_PRESSURE_QUESTION, lastBloodPressures } from '~demo/server/aiButler/answers'
import { pace } from '~demo/server/aiButler/stream'
import { FATHER, personById } from '~demo/server/data/people'
import { expect, test } from '../app'

/** The answer waits at a point, until the result is called. */
function holdAfter(isFarEnough: (sent: string) => boolean) {
  // The Promise constructor runs its callback at once, so `release` is set before it is returned.
  let release!: () => void
  const released = new Promise<void>(resolve => release = resolve)
  // There is one hook, so a new hold replaces the former. After the release the promise is already
  // resolved, and later pieces pass.
  pace.beforePiece = sent => isFarEnough(sent) ? released : undefined
  return release
}

for (const [system, requestType] of [['android', 'xhr'], ['ios', 'fetch']]) {
  test(`a chip of the home tab is answered while he watches, on ${system}`, async ({ app, page }) => {
    await app.open('/pages/home/index', FATHER)
    const chip = page.getByRole('button', { name: BLOOD_PRESSURE_QUESTION })
    await expect(chip).toBeAttached()
    await page.evaluate(`demo.setSystem('${system}')`)
    await page.reload()

    const endThinking = holdAfter(sent => sent.length > 100)
    const request = page.waitForRequest(/ai\/chat\/chat/)
    await chip.click()
    const row = page.locator('.answer-row')
    await expect(row).toContainText(/思考中.*用户想知道/)
    await expect(page.getByText('今日剩余29次免费对话')).toBeVisible()
    expect((await request).resourceType()).toBe(requestType)
    // On Android it is the render layer that has been given the request.
    await expect(page.locator('.app-sse-bridge[request*="sse-rj-"]')).toHaveCount(system === 'android' ? 1 : 0)

    // The second hold is set before the first is let go; otherwise the reply could run past its
    // bold text unchecked.
    const endReply = holdAfter(sent => sent.includes('**'))
    endThinking()
    await expect(row).toContainText('已完成思考')
    const readings = lastBloodPressures(personById(FATHER)).map(({ value }) => value)
    await expect(row.locator('td:nth-child(2)')).toHaveText(readings.map(({ systolic }) => String(systolic)))
    await expect(row.locator('td:nth-child(3)')).toHaveText(readings.map(({ diastolic }) => String(diastolic)))
    await expect(row).not.toContainText(/思考中|请马上就医|以上建议由AI生成/)

    endReply()
    await expect(row.getByText('以上建议由AI生成')).toBeInViewport()
    await expect(row).toContainText('请马上就医')
    await expect(row.locator('th')).toHaveCount(5)

    await page.setViewportSize({ width: 320, height: 640 })
    const frame = row.locator('div:has(> table)')
    expect(await frame.evaluate((frame) => {
      // The browser cuts 999 down to the greatest possible scroll, so a table that fits would stay
      // at 0.
      frame.scrollLeft = 999
      return { scrolls: frame.scrollLeft > 0, isInside: frame.getBoundingClientRect().right <= frame.closest('.answer-row')!.getBoundingClientRect().right }
    })).toEqual({ scrolls: true, isInside: true })
  })
}
