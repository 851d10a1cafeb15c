import type { BareChromium } from './bareChromium'
import type { WebStorage } from './phoneTab'
import { FATHER } from '~demo/server/data/people'
import { webStorageOf } from '~tests/e2e/browser'
import { evaluate, openPhoneTab, runBeforeApp } from './phoneTab'

export const PROCESSOR_SLOWDOWN = 4
export const FOUR_G = { megabits: 9, latency: 170 }
const PATIENCE_MS = 30_000

/** A page, and the text in it (the framework's title bar does not count) that ends the measurement. */
export interface Goal {
  url: string
  text: RegExp
  /** The phone's storage. Without it there is the session and nothing else, as right after signing in. */
  storage?: WebStorage
}

/** What it took until the text was painted. `busyMs` is the main thread's own time, which other work on the machine changes less. */
export interface Cost { ms: number, busyMs: number, kilobytes: number, requests: number }

interface Metrics { title: string, metrics: { name: string, value: number }[] }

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
export async function storageAfterVisit(browser: BareChromium, url: string): Promise<WebStorage> {
  const { tab } = await openPhoneTab(browser, webStorageOf(FATHER))
  const { loaderId } = await tab.send('Page.navigate', { url })
  await new Promise((resolve, reject) => {
    tab.on('Page.lifecycleEvent', event => event.loaderId === loaderId && event.name === 'networkIdle' && resolve(true))
    tab.send('Page.setLifecycleEventsEnabled', { enabled: true }).catch(reject)
  })
  const storage = await evaluate(tab, () => Object.entries(localStorage))
  await tab.close()
  return storage
}

/** Opens the page on a slow phone that has a stored session and none of the app's files. */
export async function coldStart(browser: BareChromium, { url, text, storage = webStorageOf(FATHER) }: Goal): Promise<Cost> {
  const { tab, problems } = await openPhoneTab(browser, storage)
  try {
    await runBeforeApp(tab, watchForText, text.source)

    const bytesPerSecond = FOUR_G.megabits * 1e6 / 8
    await tab.send('Network.emulateNetworkConditions', { offline: false, latency: FOUR_G.latency, downloadThroughput: bytesPerSecond, uploadThroughput: bytesPerSecond })
    await tab.send('Emulation.setCPUThrottlingRate', { rate: PROCESSOR_SLOWDOWN })
    await tab.send('Performance.enable', { timeDomain: 'threadTicks' })
    const busyMs = new Promise<number>(resolve => tab.on('Performance.metrics', ({ title, metrics }: Metrics) => {
      if (title === 'painted')
        resolve(metrics.find(metric => metric.name === 'TaskDuration')!.value * 1000)
    }))

    await tab.send('Page.navigate', { url })
    const cost = await evaluate(tab, costOfText, PATIENCE_MS)
    // An error message is readable text too, and must not pass for a quick start.
    const found = await problems()
    if (!cost || found.length)
      throw new Error([`${url} did not start well, waiting for ${text}`, ...found].join('\n'))
    return { ...cost, busyMs: await busyMs }
  }
  finally {
    await tab.close()
  }
}
