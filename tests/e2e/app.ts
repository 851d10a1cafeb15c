import type { Site } from './serve'
import { test as base, expect } from '@playwright/test'
import { resetWorld } from '~demo/server/state'
import { ORDINARY_TIME, restartClock, shiftClock } from '../clock'
import { signInAs, watchForProblems, watchRequests } from './browser'
import { serveBuild } from './serve'

interface App {
  /** Puts the demo world and the time back to where every test begins. */
  startOver: () => Promise<void>
  /** Starts the app anew at a route, with the stored session of a demo person when one is given. */
  open: (route: string, personId?: number) => Promise<void>
  /** Names a problem that this road provokes on purpose. Any other fails the test. */
  allow: (problem: RegExp) => void
  /** Waits until all requests have ended and their answers are drawn: before a check that something has not happened. */
  settled: () => Promise<void>
  /** Waits for a toast with this text, or finds that there has been one. On a busy machine a toast is gone before a locator looks. */
  expectToast: (text: string) => Promise<void>
}

function keepToasts() {
  const toasts = new Set<string>()
  Object.assign(window, { toasts })
  new MutationObserver(() => document.querySelectorAll('uni-toast, [role=alert]').forEach(toast => toasts.add(toast.textContent!.trim())))
    .observe(document, { subtree: true, childList: true, characterData: true })
}

/** Takes away what the engine of the Android app lacks, that of Chrome 83, and iPhones before iOS 15.4 with it. */
function forgetNewFunctions() {
  const lacked: [object, string[]][] = [
    [Array.prototype, ['at', 'findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with']],
    [Uint8Array.prototype, ['toHex', 'toBase64']],
    [Object.getPrototypeOf(Uint8Array.prototype), ['at', 'findLast', 'findLastIndex', 'toReversed', 'toSorted', 'with']],
    [String.prototype, ['at', 'replaceAll', 'isWellFormed', 'toWellFormed']],
    [Object.getPrototypeOf(Object.getPrototypeOf([].values())), ['map', 'filter', 'some', 'every', 'find', 'toArray', 'forEach', 'reduce', 'take', 'drop', 'flatMap']],
    [Array, ['fromAsync']],
    [Object, ['hasOwn', 'groupBy']],
    [Map, ['groupBy']],
    [Set.prototype, ['union', 'intersection', 'difference', 'symmetricDifference', 'isSubsetOf', 'isSupersetOf', 'isDisjointFrom']],
    [URL, ['canParse', 'parse']],
    [AbortSignal, ['timeout', 'any']],
    [Crypto.prototype, ['randomUUID']],
    [Promise, ['any', 'try', 'withResolvers']],
    [Element.prototype, ['replaceChildren']],
    [window, ['WeakRef', 'FinalizationRegistry', 'AggregateError']],
  ]
  for (const [owner, names] of lacked)
    names.forEach(name => Reflect.deleteProperty(owner, name))
}

/** Each worker runs its own demo back end in this process, so a test can look into `~demo/server/data` and change it. */
export const test = base.extend<{ app: App, origin: string, time?: number }, { site: Site }>({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads a fixture's needs from this pattern.
  site: [async ({}, use) => {
    const site = await serveBuild()
    await use(site)
    site.close()
  }, { scope: 'worker' }],

  origin: ({ site }, use) => use(site.origin),

  time: [undefined, { option: true }],

  app: async ({ page, site, time }, use) => {
    const scripts = [await page.addInitScript(keepToasts), await page.addInitScript(forgetNewFunctions)]
    let clock: Awaited<ReturnType<typeof page.addInitScript>> | undefined
    async function startOver() {
      await clock?.dispose()
      clock = await page.addInitScript(shiftClock, restartClock(time))
      resetWorld()
      site.loses = () => false
    }
    await startOver()
    const problems = watchForProblems(page, site.origin)
    const allowed: RegExp[] = []
    await use({
      startOver,
      async open(route, personId) {
        if (page.url() !== 'about:blank')
          await page.goto('about:blank')
        if (personId)
          scripts.push(await signInAs(page, personId))
        await page.goto(`${site.origin}/#${route}`)
      },
      allow: problem => void allowed.push(problem),
      settled: watchRequests(page),
      expectToast: text => expect.poll(() => page.evaluate('[...toasts]'), 'the toasts so far').toContain(text),
    })
    expect(problems.filter(problem => !allowed.some(pattern => pattern.test(problem)))).toEqual([])
    // The test of every page goes on with the same browser tab.
    await Promise.all([clock!, ...scripts].map(script => script.dispose()))
  },
})

/** For a road that needs the demo world's Wednesday, such as its figures or a dinner that is yet to come. TEST_TIME moves all others. */
export const testOnWednesday = test.extend({ time: ORDINARY_TIME })

export { expect }
