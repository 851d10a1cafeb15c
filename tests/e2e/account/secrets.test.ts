import type { Page } from '@playwright/test'
import { passwordDigest } from '@/utils/passwordDigest'
import { buildUrl } from '@/utils/route'
import { FATHER, loginAnswerOf, personById } from '~demo/server/data/people'
import { expect, test } from '../app'

const { authorization: token } = loginAnswerOf(personById(FATHER))

/** Returns the function that reads all that was logged, with every record opened as the developer tools can. */
function watchConsole(page: Page) {
  const lines: Promise<unknown>[] = []
  page.on('console', message => lines.push(...message.args().map(part => part.jsonValue().catch(() => message.text()))))
  page.on('pageerror', error => lines.push(Promise.resolve(error.message)))
  return async () => JSON.stringify(await Promise.all(lines))
}

for (const [route, text] of [['/setting/pages/about/about', 'Kestova'], ['/setting/pages/richText/richText', '少吃盐']]) {
  for (const delay of [0, 1000]) {
    test(`a link's query becomes no attribute of ${route} when its code takes ${delay} ms`, async ({ app, page }) => {
      const name = route.split('/').at(-1)
      let wasDelayed = false
      await page.route(`**/assets/${name}.*.js`, async (request) => {
        await new Promise(resolve => setTimeout(resolve, delay))
        wasDelayed = true
        await request.continue()
      })
      const innerHTML = '<img src="data:," onerror="window.stolen = localStorage.token">'
      await app.open(buildUrl(route, { innerHTML, 'data-planted': 1, 'bean': '少吃盐' }), FATHER)

      await expect(page.locator('uni-page-body')).toContainText(text)
      expect(wasDelayed).toBe(true)
      await expect(page.locator('[onerror], [data-planted]')).toHaveCount(0)
      expect(await page.evaluate(() => 'stolen' in window)).toBe(false)
    })
  }
}

test('a failed sign-in leaves neither digest nor token in the console', async ({ app, page }) => {
  const log = watchConsole(page)
  app.allow(/手机号或密码错误/)
  // With a stored session, so that the request carries a token too.
  await app.open('/package-login/pages/login/index', FATHER)
  await page.locator('input').first().fill('13800000002')
  await page.locator('input[type=password]').fill('not-this-one')
  await page.getByRole('checkbox').click()
  const [request] = await Promise.all([page.waitForRequest('**/customer/login'), page.getByText('登录', { exact: true }).click()])
  await app.expectToast('手机号或密码错误')

  const digest = passwordDigest('not-this-one')
  expect([request.postDataJSON().userPwd, request.headers().authorization]).toEqual([digest, token])
  expect(await log()).toContain('err.stack')
  expect(await log()).not.toContain(digest)
  expect(await log()).not.toContain(token)
})

test('a push whose page does not open leaves only the route in the console', async ({ app, page }) => {
  const log = watchConsole(page)
  await app.open('/pages/mine/index', FATHER)
  await expect(page.locator('uni-page-body')).toContainText('陈建国')
  await page.evaluate(() => localStorage.setItem('jpushUrl', '/gone/page?idCard=110101195801010011'))
  await page.getByRole('tab', { name: '健康服务' }).click()

  await expect.poll(log).toContain('page `/gone/page` is not found')
  expect(await log()).not.toContain('110101195801010011')
})
