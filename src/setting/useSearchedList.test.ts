import { expect, it } from 'vitest'
import { useSearchedList } from './useSearchedList'

it('sends only the filters that are set', async () => {
  const asked: unknown[] = []
  const list = useSearchedList(async (page) => {
    asked.push(JSON.parse(JSON.stringify(page)))
    return { data: { records: [{ id: 1 }], total: 1, pages: 1 } }
  })
  await list.reload()
  await list.search('王')
  await list.search('王')
  await list.chooseMonth('2026-03')
  await list.search('')
  const page = { pageNum: 1, pageSize: 10 }
  expect(asked).toEqual([page, { ...page, userInfo: '王' }, { ...page, userInfo: '王', month: '2026-03' }, { ...page, month: '2026-03' }])
  expect(list.monthLabel.value).toBe('2026年03月')
})
