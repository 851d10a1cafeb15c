import { expect, it, vi } from 'vitest'
import { DAUGHTER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useCardEditor } from './useCardEditor'

async function openEditor() {
  signInAs(DAUGHTER)
  const { state } = mountPage(useCardEditor)
  await vi.waitUntil(() => state.status.value !== 'loading')
  return state
}

const names = (cards: { value: { cardName: string }[] }) => cards.value.map(card => card.cardName)

it('keeps a dragged order when cards are removed and added, and always one card', async () => {
  const { added, addable, sort, add, remove } = await openEditor()
  expect(names(addable)).toEqual(['尿酸', '血脂', '体温', '呼吸率'])
  sort([...added.value].reverse().slice(-3))
  remove(added.value[1])
  add(addable.value[0])
  expect([names(added), names(addable)]).toEqual([['体重', '血压', '尿酸'], ['血脂', '体温', '呼吸率', '血糖']])
  added.value.slice().forEach(remove)
  expect([names(added), toastTexts()]).toEqual([['尿酸'], ['最少保留一张卡片哦！']])
})

it('saves once, leaves once, and stays with its edits when saving fails', async () => {
  const { added, remove, save } = await openEditor()
  remove(added.value[0])
  const edited = names(added)

  host.intercept = () => envelope({ code: 500 })
  await expect(save()).rejects.toBeDefined()
  expect([names(added), host.events]).toEqual([edited, []])

  host.intercept = undefined
  host.pages = [{ route: 'pages/health/index' }, { route: 'health/pages/editCard/editCard' }]
  vi.useFakeTimers()
  await Promise.all([save(), save()])
  await save()
  remove(added.value[0])
  await vi.advanceTimersByTimeAsync(3000)
  expect(host.requests.filter(({ url }) => url.includes('saveUserHealthCard'))).toHaveLength(2)
  expect([names(added), host.events.map(event => event.name), host.navigations]).toEqual([edited, ['refresh-health-manageList'], ['navigateBack 1']])
})

it('has nothing to save when the cards did not come', async () => {
  host.intercept = () => envelope({ code: 500 })
  const { status, save } = await openEditor()
  await save()
  expect([status.value, toastTexts().slice(-2)]).toEqual(['failed', ['获取数据失败', '请至少保留1个工具']])
})
