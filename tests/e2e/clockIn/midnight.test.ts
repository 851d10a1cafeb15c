import dayjs from 'dayjs'
import { FATHER } from '~demo/server/data/people'
import { shiftClock } from '../../clock'
import { expect, test } from '../app'

test('a clock-in page that stays open overnight takes the new day\'s entries', async ({ app, page }) => {
  const [today, tomorrow] = [0, 1].map(days => dayjs().add(days, 'day').format('YYYY-MM-DD'))
  await page.clock.install()
  await app.open('/health/pages/healthClockIn/healthClockIn?index=19', FATHER)
  const day = (date: string) => page.getByLabel(date)
  await expect(day(today)).toHaveText('今')
  await app.settled()

  const night = 10 * 3_600_000
  shiftClock(night)
  await page.clock.fastForward(night)
  await expect(day(tomorrow)).toHaveText('今')
  await page.getByRole('button', { name: '打卡', exact: true }).click()
  await expect(day(`${tomorrow} 已打卡`)).toBeVisible()
})
