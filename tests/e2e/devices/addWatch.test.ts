import { DAUGHTER, FREE_WATCHES, watchNameOf } from '~demo/server/data/cast'
import { personById } from '~demo/server/data/people'
import { uploadedReadings } from '~demo/server/data/readings/uploaded'
import { expect, test } from '../app'

const PATIENCE = { timeout: 45_000 }

test('the daughter binds a T1 and completes her profile, and her health tab shows it with its readings', async ({ app, page }) => {
  test.slow()
  // Only the emergency contact is left for her to fill in.
  Object.assign(personById(DAUGHTER), { area: '文三路18号', historyId: '146' })
  const name = watchNameOf(FREE_WATCHES[0])
  await app.open('/pages/health/index', DAUGHTER)
  await page.getByRole('button', { name: '去绑定' }).click()
  await page.getByRole('button', { name: '确认无误，继续绑定' }).click()
  await page.getByText(name).click()
  await page.getByRole('dialog').getByRole('button', { name: '绑定' }).click()

  const contact = page.getByRole('group', { name: '紧急联系人' })
  await contact.getByLabel('姓名').fill('陈建国')
  await contact.getByLabel('联系电话').fill('13800000001')
  await contact.getByLabel('关系').fill('父亲')
  await page.locator('.bottom-bar').getByText('确定').click()

  await expect(page.getByText('已连接')).toBeVisible(PATIENCE)
  const pulses = () => uploadedReadings.filter(({ personId, type }) => personId === DAUGHTER && type === 'heartRate').map(({ value }) => value)
  await expect.poll(pulses, PATIENCE).not.toEqual([])
  await expect(page.getByText(new RegExp(`^(${pulses().join('|')})$`)).first()).toBeVisible(PATIENCE)
})
