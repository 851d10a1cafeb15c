import { readFileSync } from 'node:fs'
import { tabs } from '@/domain/home/tabs'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

const [, ENTRY] = /src="(\/assets\/[^"]+\.js)"/.exec(readFileSync('dist/demo/index.html', 'utf8'))!

for (const { pagePath } of tabs) {
  test(`${pagePath} comes in few files, all asked for beside the entry, without charts or heavy built-ins`, async ({ page, app }) => {
    const launchScreen = page.getByRole('status').getByText('正在加载...')
    // While the entry is held back, only index.html can ask for anything.
    let release = () => {}
    const released = new Promise<void>(resolve => release = resolve)
    await page.route(`**${ENTRY}`, route => released.then(() => route.continue()))
    const opened = app.open(`/${pagePath}`, FATHER)
    await expect(page.locator('link[rel=modulepreload]').first()).toBeAttached()
    await expect(launchScreen).toBeVisible()
    const early = await page.locator('script[src], link[href^="/assets/"]').evaluateAll(tags => tags.map(tag => tag.getAttribute('src') ?? tag.getAttribute('href')!))

    const scripts = early.filter(file => file.endsWith('.js'))
    // With the style sheets these must fit into the six connections that a browser opens to a plain host.
    expect(scripts.length).toBeLessThanOrEqual(3)
    const code = scripts.map(file => readFileSync(`dist/demo${file}`, 'utf8')).join()
    const compiledAtOnce = scripts.map(file => readFileSync(`dist/demo${file}`, 'utf8').startsWith('//# allFunctionsCalledOnLoad\n'))
    expect(compiledAtOnce).not.toContain(false)
    expect(['_echarts_instance_', '"uni-map"', '"uni-editor"'].filter(mark => code.includes(mark))).toEqual([])

    // Whatever else the page needed to show itself would now be missing.
    await page.route(url => /^\/assets\/.*\.(?:js|css)$/.test(url.pathname) && !early.includes(url.pathname), () => {})
    release()
    await opened
    await expect(page.locator('uni-page-body')).toContainText(/\S/)
    await expect(launchScreen).toHaveCount(0)
  })
}

const TABLE_OF_DEEPER_PAGES = /\/assets\/table\.[^/]+\.js$/

test('the way back and forth holds after a reload, also before the table of the deeper pages has arrived', async ({ page, app }) => {
  const points = page.getByRole('button', { name: '积分明细', exact: true })
  const details = page.getByText('上拉加载更多')
  const mine = page.getByText('设置', { exact: true })
  await app.open('/pages/mine/index', FATHER)
  await page.getByText(/^积分\d/).click()
  await points.click()
  await expect(details).toBeAttached()

  await page.reload()
  await expect(details).toBeAttached()
  await page.goBack()
  await expect(points).toBeVisible()
  await page.goBack()
  await expect(mine).toBeVisible()

  let release = () => {}
  const released = new Promise<void>(resolve => release = resolve)
  await page.route(TABLE_OF_DEEPER_PAGES, route => released.then(() => route.continue()))
  await page.reload()
  await expect(mine).toBeVisible()
  await page.goForward()
  release()
  await expect(points).toBeVisible()
  await page.goForward()
  await expect(details).toBeAttached()
  await page.goBack()
  await page.goBack()
  await expect(mine).toBeVisible()
})

test('a page that is long in coming opens over no tab to which the user has turned meanwhile', async ({ page, app }) => {
  let release = () => {}
  const hasArrived = new Promise<void>(resolve => release = resolve)
  await page.route(TABLE_OF_DEEPER_PAGES, route => hasArrived.then(() => route.continue()))
  await app.open('/pages/mine/index', FATHER)
  await page.getByText(/^积分\d/).click()
  await page.getByRole('tab', { name: '健康服务' }).click()
  await expect(page.getByText('健康工具')).toBeVisible()
  release()
  await app.settled()
  expect(page.url()).toMatch(/pages\/home\/index$/)
})

test('a start that lost its first script can be tried again', async ({ page, app }) => {
  app.allow(/no answer/)
  const entry = /\/assets\/index-[^/]+\.js$/
  await page.route(entry, route => route.abort())
  const opening = app.open('/pages/mine/index', FATHER)
  const again = page.getByRole('button', { name: '点击重试' })
  await again.waitFor()
  await page.unroute(entry)
  await again.click()
  await opening
  await expect(page.getByText(/^积分\d/)).toBeVisible()
})

test('a tap without a connection says so, and opens the page once there is one', async ({ page, app }) => {
  app.allow(/no answer/)
  await page.route(TABLE_OF_DEEPER_PAGES, route => route.abort())
  await app.open('/pages/mine/index', FATHER)
  await page.getByText(/^积分\d/).click()
  await app.expectToast('跳转失败，请稍后重试')
  await page.unroute(TABLE_OF_DEEPER_PAGES)
  // A tap would join the app's own attempt, if that is still failing.
  await app.settled()
  await page.getByText(/^积分\d/).click()
  await expect(page.getByRole('button', { name: '积分明细', exact: true })).toBeVisible()
})

test('a page whose files were all lost once opens at the next try, with its styles and without a new start', async ({ page, app, site }) => {
  app.allow(/no answer|Failed to fetch/)
  await app.open('/pages/mine/index', FATHER)
  await page.getByText(/^积分\d/).waitFor()
  await page.evaluate('window.isFirstStart = true')
  const lost = new Set<string>()
  site.loses = path => /^\/assets\/(?!table\.).*\.(?:js|css)$/.test(path) && !!lost.add(path)
  const watch = page.getByText('佩戴管理', { exact: true })
  await watch.click()
  await page.getByText('连接服务器超时').waitFor()
  // A second try would join the requests that are still to be lost.
  await app.settled()
  site.loses = () => false
  await page.goBack()
  await watch.click()

  await expect(page.getByRole('button', { name: '智能闹钟' })).toBeVisible()
  const styles = [...lost].filter(file => file.endsWith('.css')).map(file => site.origin + file)
  expect(styles).not.toEqual([])
  expect(await page.evaluate(() => [...document.styleSheets].map(sheet => sheet.href))).toEqual(expect.arrayContaining(styles))
  expect(await page.evaluate('window.isFirstStart')).toBe(true)
})

test('a link into the app that finds no connection can be tried again, and one to no page leads home', async ({ page, app }) => {
  app.allow(/no answer/)
  await page.route(TABLE_OF_DEEPER_PAGES, route => route.abort())
  await app.open('/setting/pages/myIntegral/myIntegral', FATHER)
  const again = page.getByText('重试', { exact: true })
  await again.click()
  // Until then it may be the former question that is still going away.
  await app.settled()
  await expect(again).toBeVisible()
  await page.unroute(TABLE_OF_DEEPER_PAGES)
  await again.click()
  await expect(page.getByRole('button', { name: '积分明细', exact: true })).toBeVisible()

  await app.open('/no/such/page', FATHER)
  await expect(page.getByText('页面不存在')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).last().click()
  await expect(page.getByText('健康工具')).toBeVisible()
})

test('a slash at an address\'s end and capitals make no difference, and an address that is no page hides none', async ({ page, app }) => {
  await app.open('/setting/pages/:any/:any', FATHER)
  await expect(page.getByText('页面不存在')).toBeVisible()
  await page.evaluate(() => location.hash = '#/Setting/Pages/MyIntegral/MyIntegral/')
  await expect(page.getByRole('button', { name: '积分明细', exact: true })).toBeVisible()
})
