import { readFileSync } from 'node:fs'
import { tabs } from '@/domain/home/tabs'
import { FATHER } from '~demo/server/data/people'
import { expect, test } from './app'

const ENTRY = /\/assets\/[^"]+\.js/.exec(readFileSync('dist/demo/index.html', 'utf8'))![0]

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
