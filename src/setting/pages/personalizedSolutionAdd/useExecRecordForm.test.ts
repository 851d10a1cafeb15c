/*
 * Saves the form against a recorded host and compares the requests: nothing is sent for an empty
 * form, one filled field is enough to add, and an edit deletes removed attachments only after it
 * succeeded.
 */
import { expect, it } from 'vitest'
import { FATHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useExecRecordForm } from './useExecRecordForm'

const open = (query: Record<string, string>) => mountPage(() => useExecRecordForm(query)).state
/**
 * Reduces each request to the last part of its path and its data.
 */
const sent = () => host.requests.map(({ url, data }) => [url.split('/').pop(), data])

it('needs one entry, whichever it is', async () => {
  signInAs(FATHER)
  const { fields, save } = open({ id: '1' })
  await save()
  expect([toastTexts(), host.requests]).toEqual([['请填写至少一项信息'], []])
  fields.sleepExec = '十点半上床'
  await save()
  expect(sent()).toEqual([['add', { mealTime: '', mealExplain: '', sleepExec: '十点半上床', sportExec: '', imgList: [], dietId: '1' }]])
})

it('keeps all that an edit leaves alone, and deletes attachments only once it is saved', async () => {
  signInAs(FATHER)
  const texts = { mealExplain: '杂粮饭', sleepExec: '早睡', sportExec: '快走' }
  const record = { id: 1, time: '2026-06-15 12:10:00', ...texts, mealList: [{ id: 700001, url: '/a.png' }, { id: 700002, url: '/b.pdf', name: '总结.pdf' }] }
  const { attachments, save } = open({ id: '1', bean: JSON.stringify(record) })
  // Takes out the stored photo 700001; the PDF stays.
  attachments.removePhoto(0)
  host.intercept = ({ url }) => url.includes('edit') ? envelope({ code: 500 }) : undefined
  await save()
  // `time` goes back as `mealTime`. The list is empty because no attachment is new, and no
  // deletion follows the failed edit.
  expect(sent()).toEqual([['edit', { id: 1, mealTime: record.time, ...texts, imgList: [], dietId: '1' }]])

  host.intercept = undefined
  await save()
  expect(host.requests.at(-1)!.url).toMatch(/deleteFiles\?ids=700001$/)
})
