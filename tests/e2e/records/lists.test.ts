/*
 * Works through the record lists as a user would and checks the results both on the page and in
 * the demo back end's records, which `recordsOf` reads directly. Each test notes or derives what
 * is stored, acts through buttons and ticks, and then compares the store with what should be left.
 * The locators are resolved afresh at every use, so one such as `newest` or `ticked` follows the
 * list as it changes.
 */
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { timeText } from '~demo/server/records/recordAnswer'
import { recordsOf } from '~demo/server/records/records'
import { expect, test } from '../app'

test('ticks set before a further page are exactly what gets deleted, and a failed deletion keeps them', async ({ app, page }) => {
  // Reads the store again at each call. `timeText` has to give the same form that the rows show,
  // because both are compared as strings in the end.
  const storedTimes = () => recordsOf(personById(FATHER), 'bloodPressure').map(({ time }) => timeText(time))
  const [rows, ticked] = [page.getByRole('checkbox'), page.getByRole('checkbox', { checked: true })]
  async function confirmDeletion() {
    await page.getByRole('button', { name: '删除', exact: true }).click()
    await page.getByRole('button', { name: '确定' }).click()
  }

  await app.open('/health/pages/dbpAndSugarDetailManagerList/dbpAndSugarDetailManagerList?type=2', FATHER)
  const before = storedTimes()
  await expect(page.getByText(`共${before.length}条`)).toBeVisible()
  await page.getByRole('button', { name: '管理', exact: true }).click()
  await rows.nth(0).click()
  await rows.nth(2).click()
  // Scrolling to the footer loads the further page. The count of 20 proves that it has arrived, so
  // the third tick is set after it while the first two date from before.
  await page.getByText('上拉加载更多').evaluate(footer => footer.scrollIntoView())
  await expect(rows).toHaveCount(20)
  await rows.nth(12).click()
  await expect(ticked).toHaveCount(3)
  // `allTextContents` doesn't wait, which is why the count of 3 is awaited first. The pattern
  // takes the 19 characters after the label, the length of `2026-06-16 08:30:00`.
  const doomed = (await ticked.allTextContents()).map(text => text.match(/测量时间：(.{19})/)![1])

  // Answers one deletion itself, so that request never reaches the back end. With `times: 1` the
  // second attempt goes through.
  await page.route('**/healthData/delete*', route => route.fulfill({ json: { code: 500, msg: '系统繁忙' } }), { times: 1 })
  app.allow(/系统繁忙/)
  await confirmDeletion()
  await app.expectToast('系统繁忙')
  await expect(page.getByRole('button', { name: '确定' })).toBeHidden()
  await expect(ticked).toHaveCount(3)

  await confirmDeletion()
  await app.expectToast('删除成功')
  await expect(page.getByText(`共${before.length - 3}条`)).toBeVisible()
  await expect(ticked).toHaveCount(0)
  expect(storedTimes()).toEqual(before.filter(time => !doomed.includes(time)))
})

test('a long list drops the rows far from the screen, and still ticks, numbers and deletes all of them', async ({ app, page }) => {
  const heartRates = () => recordsOf(personById(FATHER), 'heartRate')
  // `exact` keeps `序号：1` from matching 10 or 21 too. The number in `last` is fixed here and
  // doesn't follow later deletions.
  const [rows, first, last] = [page.getByRole('checkbox'), page.getByText('序号：1', { exact: true }), page.getByText(`序号：${heartRates().length}`, { exact: true })]
  const before = heartRates().length

  await app.open('/health/pages/dataDetailManagerList/dataDetailManagerList?type=10', FATHER)
  await page.getByRole('button', { name: '管理', exact: true }).click()
  await rows.first().click()
  // Every round scrolls to the footer, which may load another page and push the end further down.
  // The short timeout lets a round without success give way quickly to the next scroll.
  await expect(async () => {
    await page.getByText(/上拉加载更多|没有更多了/).evaluate(footer => footer.scrollIntoView())
    await expect(last).toBeInViewport({ timeout: 500 })
  }).toPass()
  await expect(first).toHaveCount(0)
  await rows.last().click()
  await expect(rows.last()).toBeChecked()

  // Row 1 isn't in the document at this point, so the part that holds it is scrolled to instead.
  await page.locator('.list-part').first().evaluate(part => part.scrollIntoView())
  await expect(first).toBeInViewport()
  await expect(last).toHaveCount(0)
  await expect(rows.first()).toBeChecked()

  // Lying on its side, the phone gives each row another height.
  const { width, height } = page.viewportSize()!
  await page.locator('.list-part').nth(1).evaluate(part => part.scrollIntoView())
  await expect(page.getByText('序号：21', { exact: true })).toBeInViewport()
  await page.setViewportSize({ width: height, height: width })
  await page.locator('.list-part').last().evaluate(part => part.scrollIntoView({ block: 'end' }))
  await expect(last).toBeInViewport()
  await page.setViewportSize({ width, height })
  await page.locator('.list-part').first().evaluate(part => part.scrollIntoView())
  await expect(first).toBeInViewport()

  await page.getByRole('button', { name: '删除', exact: true }).click()
  await page.getByRole('button', { name: '确定' }).click()
  await expect(page.getByText(`共${before - 2}条`)).toBeVisible()
  // Two fewer means that the ticks on the first and the last row both counted, although each row
  // had left the document in between.
  expect(heartRates()).toHaveLength(before - 2)
})

test('a member\'s blood pressure is added from a plan\'s list and corrected there, with all of its remark', async ({ app, page }) => {
  const button = (name: string) => page.getByRole('button', { name, exact: true })
  const fields = page.locator('.form-card input')
  // It travels to the form inside an address.
  const note = '50%25 a&b=+#?'

  await app.open(`/program/pages/dbpAndSugarDetailManagerList/dbpAndSugarDetailManagerList?type=2&userId=${MOTHER}`, FATHER)
  await button('添加数值').click()
  await page.getByRole('checkbox', { name: '服药前' }).click()
  await page.locator('textarea').fill(note)
  await expect(page.getByText(`${note.length}/20`)).toBeVisible()
  await fields.nth(0).fill('131')
  await fields.nth(1).fill('81')
  await button('确定').click()

  await button('管理').click()
  const newest = page.getByRole('checkbox').first()
  await expect(newest).toContainText('131/81mmHg正常家人上传')
  await newest.click()
  await button('修改').click()
  // The remark must come back unchanged: decoded once too often, `%25` would become `%`, and an
  // unescaped `&` or `#` would cut it short.
  await expect(page.locator('textarea')).toHaveValue(note)
  await fields.nth(0).fill('141')
  await button('确定').click()

  await expect(newest).toContainText(`141/81mmHg1级高血压家人上传服药前${note}`)
  await expect(newest).not.toBeChecked()
  // Exactly one match shows that the correction replaced the reading instead of adding a second
  // one.
  expect(recordsOf(personById(MOTHER), 'bloodPressure').filter(({ remark }) => remark === `服药前,${note}`)).toHaveLength(1)
})
