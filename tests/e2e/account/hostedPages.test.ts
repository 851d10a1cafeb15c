import { buildUrl } from '@/utils/route'
import { FATHER } from '~demo/server/data/people'
import { hostedPage } from '~demo/server/hosted/address'
import { expect, test } from '../app'

const H5 = '/package-other/pages/h5/h5'
/** Where the way back leads from a page that has nothing under it. */
const HOME = /pages\/home\/index$/

test('the shown page can close itself, and no other window can steer the app', async ({ app, page, origin }) => {
  const logs: string[] = []
  page.on('console', message => logs.push(message.text()))
  await app.open(buildUrl(H5, { link: hostedPage(origin, 'weight-camp'), title: '体重管理' }), FATHER)
  await expect.poll(() => logs).toContain('收到 H5 消息: log')
  await expect(page.locator('uni-page-head')).toHaveText('体重管理')

  // Messages arrive in order: once the last is here, the app has seen the others.
  await page.evaluate(() => new Promise((resolve) => {
    window.addEventListener('message', ({ data }) => data === 'sent' && resolve(true))
    const srcdoc = `<script>
      parent.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data: { name: 'postMessage', arg: { action: 'closePage' } } }, '*')
      parent.postMessage({ type: 'WEB_INVOKE_APPSERVICE', data: { name: 'reLaunch', arg: { url: '/pages/find/index' } } }, '*')
      parent.postMessage('sent', '*')
    </script>`
    document.body.append(Object.assign(document.createElement('iframe'), { srcdoc, hidden: true }))
  }))
  expect(logs.join()).not.toContain('closePage')

  await page.frameLocator('uni-page iframe').getByText('看完了，返回').click()
  await expect(page).toHaveURL(HOME)
  expect(logs).toContain('收到 H5 消息: closePage')
})

test('after a link in the frame, the title bar and the shown page still lead out at once', async ({ app, page, origin }) => {
  const frame = page.frameLocator('uni-page iframe')
  await page.route('**/walking-month.html', route => route.fulfill({ contentType: 'text/html', body: `<a href="${hostedPage(origin, 'weight-camp')}">next</a>` }))
  await app.open('/pages/home/index', FATHER)
  for (const wayOut of [page.locator('.uni-page-head-hd .uni-page-head-btn'), frame.getByText('看完了，返回')]) {
    await page.getByLabel('三十天健步走').dispatchEvent('click')
    await frame.getByText('next').click()
    await expect(frame.getByText('看完了，返回')).toBeVisible()
    await wayOut.click()
    await expect(page).toHaveURL(HOME)
  }
})

test('a framed page can\'t lead the top window away, but keeps its scripts, origin, dialogs, forms and new windows', async ({ app, page, context }) => {
  const partner = 'https://partner.test'
  const leadAway = (target: string) => `<button onclick="try { ${target}.location = '${partner}/fake-login' } catch { this.textContent = 'refused' }">script</button>`
  const bodies: Record<string, string> = {
    '/': `
      ${leadAway('top')}
      <a href="/fake-login" target="_top">link</a>
      <button onclick="window.open('/window')">window</button>
      <form action="/sent" onsubmit="return confirm('sure?')"><button>form</button></form>`,
    '/window': leadAway('opener.top'),
    '/sent': '<script>document.write("sent to " + window.origin)</script>',
  }
  app.allow(/foreign host: https:\/\/partner.test\/(?!fake-login)/)
  await context.route(`${partner}/**`, route => route.fulfill({ contentType: 'text/html', body: bodies[new URL(route.request().url()).pathname] ?? '' }))
  page.on('dialog', dialog => dialog.accept())
  await app.open(buildUrl(H5, { link: `${partner}/` }), FATHER)
  const frame = page.frameLocator('uni-page iframe')

  // After a real tap a browser lets any frame that has no sandbox do it.
  await frame.getByText('script').click()
  await expect(frame.getByText('refused')).toBeVisible()
  await frame.getByText('link').click()
  const [opened] = await Promise.all([context.waitForEvent('page'), frame.getByText('window').click()])
  await opened.getByText('script').click()
  await expect(opened.getByText('refused')).toBeVisible()
  await opened.close()

  await frame.getByText('form').click()
  await expect(frame.getByText(`sent to ${partner}`)).toBeVisible()
  expect(page.url()).toContain(H5)
})

test('an address that is not http(s) is refused, with a way back', async ({ app, page }) => {
  const address = 'javascript:document.write(1)'
  for (const url of [buildUrl(H5, { link: address }), buildUrl(H5, { type: 5, advUrl: address }), buildUrl('/package-other/pages/webview/index', { src: address })]) {
    await app.open(url, FATHER)
    await expect(page.getByText('链接无效，无法打开')).toBeVisible()
    await expect(page.locator('iframe')).toHaveCount(0)
    await page.getByText('返回', { exact: true }).click()
    await expect(page).toHaveURL(HOME)
  }
})

test('a rich text from a query shows without its scripts', async ({ app, page }) => {
  const bean = '<p>低脂 100%</p><img src="/static/tabbar/icon_service_selected.png" onload="document.title=1"><script>document.title=1</script>'
  await app.open(buildUrl('/setting/pages/richText/richText', { bean, title: 'null' }), FATHER)
  await expect(page.locator('uni-page-body')).toHaveText('低脂 100%')
  await expect(page.locator('[onload]')).toHaveCount(0)
  await expect(page.locator('uni-page-head')).toHaveText('Kestova')
})
