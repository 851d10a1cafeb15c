import { expect, it } from 'vitest'
import { bodyData } from '~demo/server/archive/bodyData'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useBodyDataForm } from './useBodyDataForm'

const open = (query: Record<string, string>) => mountPage(() => useBodyDataForm(query)).state

it('names the first value that is missing, and keeps a stored 0', async () => {
  signInAs(FATHER)
  const entry = { ...bodyData.find(({ userId }) => userId === MOTHER)!, scoreS: 0, bm: null }
  const { title, form, save } = open({ userId: `${MOTHER}`, bean: JSON.stringify(entry) })
  await save()
  expect([title, toastTexts(), host.requests]).toEqual(['修改身体数据', ['请输入身体水分'], []])
  form.values.bm = '52.1'
  await save()
  expect(host.requests.map(({ url, data }) => [url.split('/').pop(), data.id, data.scoreS, data.upType])).toEqual([['edit', entry.id, '0', 5]])
  expect(host.events.map(({ name }) => name)).toEqual(['refresExaminationList'])
})

it('only shows a record of the history, and says when it can\'t be read', () => {
  signInAs(FATHER)
  expect(open({ dataType: '17', bean: '{"id":1,"whf":"0.83"}' })).toMatchObject({ title: '身体数据详情', isReadonly: true, isUnreadable: false, form: { values: { whf: '83' } } })
  expect(open({ userId: '1001', bean: '{' })).toMatchObject({ isReadonly: false, isUnreadable: true })
})
