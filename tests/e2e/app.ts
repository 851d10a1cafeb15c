import { test as base, expect } from '@playwright/test'
import { resetWorld } from '~demo/server/state'
import { signInAs, watchForProblems } from './browser'
import { serveBuild } from './serve'

interface App {
  /** Starts the app anew at a route, with the stored session of a demo person when one is given. */
  open: (route: string, personId?: number) => Promise<void>
  /** Names a problem that this road provokes on purpose. Any other fails the test. */
  allow: (problem: RegExp) => void
}

/** Each worker runs its own demo back end in this process, so a test can look into `~demo/server/data` and change it. */
export const test = base.extend<{ app: App }, { origin: string }>({
  // eslint-disable-next-line no-empty-pattern -- Playwright reads a fixture's needs from this pattern.
  origin: [async ({}, use) => {
    const { origin, close } = await serveBuild()
    await use(origin)
    close()
  }, { scope: 'worker' }],

  app: async ({ page, origin }, use) => {
    resetWorld()
    const problems = watchForProblems(page, origin)
    const allowed: RegExp[] = []
    await use({
      async open(route, personId) {
        await page.goto('about:blank')
        if (personId)
          await signInAs(page, personId)
        await page.goto(`${origin}/#${route}`)
      },
      allow: problem => void allowed.push(problem),
    })
    expect(problems.filter(problem => !allowed.some(pattern => pattern.test(problem)))).toEqual([])
  },
})

export { expect }
