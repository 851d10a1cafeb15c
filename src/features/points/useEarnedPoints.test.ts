import { expect, it } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useEarnedPoints } from './useEarnedPoints'

it('leaves the news, which the back end tells once, to the page that the user sees', async () => {
  signInAs(FATHER)
  host.intercept = () => envelope({ data: { num: 5 } })
  const page = mountPage(useEarnedPoints)
  expect([await page.state.announce('plain'), page.state.popup]).toMatchObject([true, { isShown: true, score: 5 }])

  host.requests.length = 0
  page.unload()
  expect([await page.state.announce('plain'), host.requests]).toEqual([false, []])
})
