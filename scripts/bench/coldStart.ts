import type { Browser, BrowserContextOptions } from '@playwright/test'
import { FATHER } from '~demo/server/data/people'
import { phoneScreen, signInAs, watchForProblems } from '~tests/e2e/browser'

export const PROCESSOR_SLOWDOWN = 4
export const FOUR_G = { megabits: 9, latency: 170 }
const PATIENCE_MS = 30_000

/** A page, and the text in it (the framework's title bar does not count) that ends the measurement. */
export interface Goal {
  url: string
  text: RegExp
  /** The phone's storage. Without it there is the session and nothing else, as right after signing in. */
  storageState?: BrowserContextOptions['storageState']
}

/** What it took until the text was painted. `busyMs` is the main thread's own time, which other work on the machine changes less. */
export interface Cost { ms: number, busyMs: number, kilobytes: number, requests: number }

declare const scheduler: { postTask: (task: () => void, options: { priority: string }) => void }

/** Runs in the page, before the app. */
function watchForText(source: string) {
  const pattern = new RegExp(source)
  const paintedAt = new Promise<number>((resolve) => {
    new MutationObserver((_, observer) => {
      if (!pattern.test(document.querySelector('uni-page-body')?.textContent ?? ''))
        return
      observer.disconnect()
      // An urgent task posted from a frame callback is the first to run when that frame has been painted.
      requestAnimationFrame(() => scheduler.postTask(() => {
        // Makes the browser report its metrics as they are now.
        console.timeStamp('painted')
        resolve(performance.now())
      }, { priority: 'user-blocking' }))
    }).observe(document, { subtree: true, childList: true, characterData: true })
  })
  Object.assign(window, { paintedAt })
}

/** Runs in the page. */
async function costOfText(patience: number) {
  const { paintedAt } = window as unknown as { paintedAt: Promise<number> }
  const ms = await Promise.race([paintedAt, new Promise<undefined>(resolve => setTimeout(resolve, patience))])
  if (ms === undefined)
    return undefined
  const files = (performance.getEntries() as PerformanceResourceTiming[]).filter(file => file.transferSize && file.responseEnd <= ms)
  return { ms, kilobytes: files.reduce((sum, file) => sum + file.transferSize, 0) / 1000, requests: files.length }
}

/** What the app itself leaves in storage when the page has been opened once. */
export async function storageAfterVisit(browser: Browser, url: string) {
  const page = await browser.newPage(phoneScreen)
  await signInAs(page, FATHER)
  await page.goto(url, { waitUntil: 'networkidle' })
  const storageState = await page.context().storageState()
  await page.close()
  return storageState
}

/** Opens the page on a slow phone that has a stored session and none of the app's files. */
export async function coldStart(browser: Browser, { url, text, storageState }: Goal): Promise<Cost> {
  const page = await browser.newPage({ ...phoneScreen, storageState })
  try {
    const problems = watchForProblems(page, new URL(url).origin)
    if (!storageState)
      await signInAs(page, FATHER)
    await page.addInitScript(watchForText, text.source)

    const devTools = await page.context().newCDPSession(page)
    const bytesPerSecond = FOUR_G.megabits * 1e6 / 8
    await devTools.send('Network.enable')
    await devTools.send('Network.emulateNetworkConditions', { offline: false, latency: FOUR_G.latency, downloadThroughput: bytesPerSecond, uploadThroughput: bytesPerSecond })
    await devTools.send('Emulation.setCPUThrottlingRate', { rate: PROCESSOR_SLOWDOWN })
    await devTools.send('Performance.enable', { timeDomain: 'threadTicks' })
    const busyMs = new Promise<number>(resolve => devTools.on('Performance.metrics', ({ title, metrics }) => {
      if (title === 'painted')
        resolve(metrics.find(metric => metric.name === 'TaskDuration')!.value * 1000)
    }))

    await page.goto(url, { waitUntil: 'commit' })
    const cost = await page.evaluate(costOfText, PATIENCE_MS)
    // An error message is readable text too, and must not pass for a quick start.
    if (!cost || problems.length)
      throw new Error([`${url} did not start well, waiting for ${text}`, ...problems].join('\n'))
    return { ...cost, busyMs: await busyMs }
  }
  finally {
    await page.close()
  }
}
