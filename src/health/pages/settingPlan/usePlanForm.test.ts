import { expect, it, vi } from 'vitest'
import { MOTHER } from '~demo/server/data/cast'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePlanForm } from './usePlanForm'

function open(query: Record<string, string>) {
  signInAs(MOTHER)
  host.pages = [{ route: 'card' }, { route: 'form' }]
  return mountPage(usePlanForm, query).state
}

it.each<[Record<string, string>, boolean]>([[{}, true], [{ weeks: '', timesList: '""', isOpen: '0' }, false], [{ timesList: '[{' }, true]])('starts with one empty row for %j', (query, reminds) => {
  const form = open(query)
  expect([form.times.value, form.weekdays.value.some(day => day.isSelected), form.reminds.value]).toEqual([[{ time: '' }], false, reminds])
})

it('asks for the days before the times, allows five rows, and sends nothing until all is chosen', async () => {
  const form = open({})
  await form.save()
  form.weekdays.value[0].isSelected = true
  await form.save()
  Array.from({ length: 5 }).forEach(form.addTime)
  expect([toastTexts(), form.times.value.length, host.requests]).toEqual([['请选择测量频率', '请选择测量时间', '最多添加五个测量计划'], 5, []])
})

it('keeps its input when saving fails, then saves once and leaves', async () => {
  const form = open({ weeks: '7', timesList: JSON.stringify([{ id: 4, time: '07:00' }]), isOpen: '1' })
  form.weekdays.value[0].isSelected = true
  form.pickFor(form.times.value[0])
  form.setHour(9)
  host.intercept = () => envelope({ code: 500, msg: '系统繁忙' })
  await form.save()
  host.intercept = undefined
  await Promise.all([form.save(), form.save()])
  await form.save()

  const sent = { weeks: '1,7', isOpen: 1, times: [{ id: 4, time: '09:00' }] }
  expect(host.requests.map(request => request.data)).toEqual([sent, sent])
  expect([toastTexts(), host.events]).toEqual([['系统繁忙', '添加成功'], [{ name: 'refresh-plan', payload: '' }]])
  await vi.waitFor(() => expect(host.navigations).toEqual(['navigateBack 1']))
})
