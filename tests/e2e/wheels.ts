import type { Locator } from '@playwright/test'
import { expect } from '@playwright/test'

/** Turns a wheel of an open picker sheet to this entry. A plain click would scroll the wheel out of its frame first. */
export async function turnTo(sheet: Locator, text: string) {
  const entry = sheet.locator('uni-picker-view-column').getByText(text, { exact: true })
  await sheet.getByText('取消').click({ trial: true })
  await entry.evaluate((row) => {
    const rows = [...row.parentElement!.children]
    const distance = rows.indexOf(row) - rows.findIndex(other => other.matches('.font-600'))
    for (let notch = 0; notch < Math.abs(distance); notch++)
      row.dispatchEvent(new WheelEvent('wheel', { deltaY: Math.sign(distance) * 100, bubbles: true }))
  })
  await expect(entry).toHaveClass(/font-600/)
}
