import type { Locator } from '@playwright/test'
import { expect } from '@playwright/test'

/** Turns a wheel of an open picker sheet to this entry. A plain click would scroll the wheel out of its frame first. */
export async function turnTo(sheet: Locator, text: string) {
  const entry = sheet.locator('uni-picker-view-column').getByText(text, { exact: true })
  await expect(sheet.getByText('取消'), 'the picker sheet is open').toBeInViewport()

  // A wheel that is still measuring itself may spring back: as a user would, look where it came to rest and turn again.
  await expect(async () => {
    await entry.evaluate(async (row) => {
      const wheel = row.parentElement!
      const rows = [...wheel.children]
      const distance = rows.indexOf(row) - rows.findIndex(other => other.matches('.font-600'))
      for (let notch = 0; notch < Math.abs(distance); notch++)
        row.dispatchEvent(new WheelEvent('wheel', { deltaY: Math.sign(distance) * 100, bubbles: true }))
      await Promise.allSettled(wheel.getAnimations().map(animation => animation.finished))
    })
    await expect(entry).toHaveClass(/font-600/, { timeout: 1000 })
  }).toPass({ timeout: 30_000 })
}
