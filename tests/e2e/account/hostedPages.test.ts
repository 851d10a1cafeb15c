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
  await expect.poll(() => logs).toContain('H5 log: 体重管理营页面已打开')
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
  expect(logs).toContain('收到 H5 消息: {"action":"closePage"}')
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
