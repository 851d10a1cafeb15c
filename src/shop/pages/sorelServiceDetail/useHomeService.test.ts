import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useHomeService } from './useHomeService'

const sent = (path: string) => host.requests.filter(({ url }) => url.includes(path))

it('leads an order from the choice of a butler to its codes, with one request for each step', async () => {
  signInAs(FATHER)
  const page = mountPage(useHomeService, { orderId: '1' }).state
  page.dialog.value = { showModal: async () => true }
  await vi.waitUntil(() => page.candidates.value.length)
  const [first, second] = page.candidates.value
  expect(page.isChoosing.value).toBe(true)

  host.intercept = ({ url }) => url.endsWith('submitButler') ? { statusCode: 500 } : undefined
  await expect(page.choose(first)).rejects.toBeDefined()
  expect([toastTexts().at(-1), page.isChoosing.value, host.events]).toEqual(['选择管家失败', true, []])
  host.intercept = undefined
  await page.choose(second)
  expect([page.isChoosing.value, page.tabIndex.value, page.order.value?.sysUser?.realname]).toEqual([false, 1, second.realname])

  await Promise.all([page.confirm(), page.confirm()])
  expect([page.order.value?.status, page.order.value?.codeList?.length, page.tabIndex.value]).toEqual([1, 6, 0])
  expect([sent('submitButler').length, sent('confirmedButler').length, host.events.map(({ name }) => name)]).toEqual([2, 1, ['refresh-order', 'refresh-order']])
})
