import { FATHER, UNCLE } from '~demo/server/data/people'
import { expect, test } from './app'

const APPLICATIONS = '/setting/pages/applyFamilyRecord/applyFamilyRecord'

test('an application that the other person accepts shows as accepted on both sides', async ({ app, page }) => {
  await app.open(APPLICATIONS, UNCLE)
  await page.getByText('同意', { exact: true }).click()
  await expect(page.getByText('已同意')).toBeVisible()

  await app.open(APPLICATIONS, FATHER)
  await expect(page.locator('.row', { hasText: '陈建华' })).toContainText('对方已同意')
})
