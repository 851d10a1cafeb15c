/*
 * Checks that a tool which waits for an answer opens its page only where it was tapped. Each case
 * opens the tool twice: once undisturbed, and once with the answer held back while the page stack
 * changes.
 */
import { expect, it, vi } from 'vitest'
import { AppMenuType } from '@/domain/home/home'
import { FATHER } from '~demo/server/data/people'
import { deliver, host } from '~tests/unit/host'
import { signInAs } from '~tests/unit/session'
import { openTool } from './toolActions'

const { oneCard, bodyComposition, healthRights, volunteers, healthServiceCard } = AppMenuType

it.each(Object.entries({ oneCard, bodyComposition, healthRights, volunteers, healthServiceCard }))('opens %s over the page on which it was tapped, and over no other', async (name, type) => {
  signInAs(FATHER)
  const tool = { id: 1, name, imgUrl: '', isDef: 1, type }
  const [home, mine] = [[{ route: 'pages/home/index' }], [{ route: 'pages/mine/index' }]]
  host.pages = home
  await openTool(tool)
  expect(host.navigations).toHaveLength(1)

  let answer = () => {}
  host.intercept = request => new Promise(resolve => answer = () => resolve(deliver(request)))
  const opening = openTool(tool)
  await vi.waitUntil(() => host.requests.length)
  host.pages = mine
  // Cleared before the held answer is released, so that a further request of the same tool would
  // not hang.
  host.intercept = undefined
  answer()
  await opening
  // Still the one navigation of the first run.
  expect(host.navigations).toHaveLength(1)
})
