/*
 * Drives the message list and the message manager against a demo server with 25 messages, and
 * compares what they show with what it holds. Requests are made to fail by a part of their address
 * through host.intercept, which a test sets back to undefined to let them pass again.
 */
import { expect, it, vi } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { systemMessagesOf } from '~demo/server/messages/systemMessages'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useMessageList } from './pages/systemMsg/useMessageList'
import { useMessageManager } from './pages/systemMsgManager/useMessageManager'

const idsOnServer = () => systemMessagesOf(FATHER).map(({ id }) => id)
const fail = (path: string) => host.intercept = ({ url }) => url.includes(path) ? envelope({ code: 500 }) : undefined

/**
 * Signs in before mounting, because the list loads with the page, and returns once the first 20
 * messages are there.
 */
async function open<Page extends { messages: { value: { id: number }[] } }>(page: () => Page) {
  signInAs(FATHER)
  const { state } = mountPage(page)
  await vi.waitUntil(() => state.messages.value.length === 20)
  return { ...state, shownIds: () => state.messages.value.map(({ id }) => id) }
}

it('opens a message that it could not mark as read, and marks it the next time', async () => {
  const list = await open(useMessageList)
  const [unread] = list.messages.value
  fail('updateStatus')
  await list.open(unread)
  expect(unread.notifyStatus).toBe(0)

  host.intercept = undefined
  await list.open(unread)
  expect([unread.notifyStatus, systemMessagesOf(FATHER)[0].notifyStatus]).toEqual([1, 1])
  // Both taps lead to the details, including the one whose request failed.
  expect(host.navigations).toEqual(Array.from({ length: 2 }).fill(expect.stringContaining('systemMsgDetail?bean=')))
})

it('leaves out no message after a deletion, even when the list could not be loaded anew', async () => {
  const list = await open(useMessageList)
  fail('customer/message')
  // The deletion itself passes, but the reload after it fails, which leaves 19 of the 20.
  await list.remove(list.messages.value[0])
  expect([list.shownIds().length, toastTexts()[0]]).toEqual([19, '删除成功'])

  host.intercept = undefined
  // After the failed reload the first call fetches the first page again, and the second brings the
  // rest of the 24.
  await list.loadMore()
  await list.loadMore()
  expect(list.shownIds()).toEqual(idsOnServer())
  expect(idsOnServer()).toHaveLength(24)
})

it('deletes the ticked messages of all pages at once, and the list below follows', async () => {
  const list = await open(useMessageList)
  const manager = await open(useMessageManager)
  await manager.removeTicked()
  expect(toastTexts()).toEqual(['请选择要删除的消息'])
  // One answer for each removal below: declined, confirmed but failing on the server, confirmed
  // and carried out.
  const answers = [false, true, true]
  manager.dialog.value = { showModal: async () => answers.shift()! }

  manager.toggleAll()
  await manager.loadMore()
  // The five messages of the second page arrive unticked, so the 20 ticks are no longer all.
  expect([manager.areAllTicked.value, manager.messages.value.filter(manager.isTicked).length]).toEqual([false, 20])
  manager.toggle(manager.messages.value[24])

  await manager.removeTicked()
  expect(idsOnServer()).toHaveLength(25)
  fail('deleteMsg')
  await manager.removeTicked()
  expect([manager.messages.value.filter(manager.isTicked).length, toastTexts().at(-1)]).toEqual([21, '删除失败'])

  host.intercept = undefined
  await manager.removeTicked()
  expect(manager.shownIds()).toEqual(idsOnServer())
  expect(idsOnServer()).toHaveLength(4)
  // The list reloads through the manager's event, which removeTicked doesn't wait for.
  await vi.waitFor(() => expect(list.shownIds()).toEqual(idsOnServer()))
})
