import type { Figures } from '@/domain/records/entry'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { RecordSource } from '@/domain/records/records'
import { storage } from '@/utils/storage'
import { FATHER, MOTHER, personById } from '~demo/server/data/people'
import { recordAnswer } from '~demo/server/records/recordAnswer'
import { recordsOf } from '~demo/server/records/records'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { entryPages } from './entryPages'
import { entryRequestOf, useEntryForm } from './useEntryForm'

const pause = (ms = 20) => vi.advanceTimersByTimeAsync(ms)
const sent = (path: string) => host.requests.filter(({ url }) => url.includes(path)).map(({ data }) => data)
const eventNames = () => host.events.map(({ name }) => name)
const fail = (path: string) => host.intercept = ({ url }) => url.includes(path) ? envelope({ code: 500, msg: '服务繁忙' }) : undefined
const lastOf = (id: number, metric: 'weight' | 'glucose' | 'bloodPressure') => recordAnswer(personById(id), recordsOf(personById(id), metric).at(-1)!)

async function open(option: number, { bean, ...query }: { bean?: object, userId?: number, formType?: number } = {}, page: keyof typeof entryPages = 'health') {
  const texts = Object.fromEntries(Object.entries({ option, userId: FATHER, ...query }).map(([key, value]) => [key, String(value)]))
  const { state, unload } = mountPage(() => useEntryForm(entryRequestOf({ ...texts, bean: bean && JSON.stringify(bean) })!, entryPages[page]))
  await pause()
  async function submit(figures: Partial<Figures> = {}) {
    Object.assign(state.figures, figures)
    await state.submit()
    await pause()
  }
  return { ...state, submit, unload }
}

beforeEach(() => {
  signInAs(FATHER)
  host.pages = [{ route: 'list' }, { route: 'report' }, { route: 'form' }]
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
})
afterEach(() => vi.useRealTimers())

it('adds a member\'s blood pressure once, however often it is tapped, and shows the result in its place', async () => {
  const form = await open(2, { userId: MOTHER })
  for (const tag of ['睡前', '头晕', '起床后', '头晕'])
    form.remark!.choose(tag)
  form.remark!.note = '累&困'
  await Promise.all([form.submit({ value: '142', low: '88' }), form.submit()])
  await form.submit()

  const remark = '起床后,睡前,累&困'
  const unused = { pulse: '', height: '', waist: '', hipSize: '', tc: '', tg: '', hdl: '', ldl: '' }
  expect(sent('/add')).toEqual([{ ...unused, dataType: 2, dataValue: '142,88', remark, time: form.time.value, userId: MOTHER, upType: RecordSource.Family }])
  expect(eventNames()).toEqual(['addDataRefresh', 'addDataRefresh-home', 'addDataRefresh-detail', 'addDataRefresh-clockin', 'refresh-integral', 'refresh-integral-mine'])
  const [path, query] = host.navigations.join().split('?')
  expect(path).toBe('redirectTo /health/pages/sugarAddSuccess/sugarAddSuccess')
  expect(Object.fromEntries(new URLSearchParams(query))).toEqual({ type: '2', value: '142', low: '88', pulse: '', remark, time: form.time.value, userId: `${MOTHER}`, tips: expect.stringContaining('测量') })
})

it('keeps every field when saving fails, and stores one record at the second try', async () => {
  const count = recordsOf(personById(FATHER), 'glucose').length
  const form = await open(1)
  await form.submit({ value: '6.1' })
  for (const tag of ['空腹', '餐后', '餐后'])
    form.remark!.choose(tag)
  fail('/add')
  await form.submit()
  expect([toastTexts(), host.events, host.navigations]).toEqual([['请选择备注', '服务繁忙'], [], []])

  host.intercept = undefined
  await form.submit()
  expect(recordsOf(personById(FATHER), 'glucose').slice(count)).toMatchObject([{ value: 6.1, remark: '餐后', source: RecordSource.Own }])
})

it.each([
  ['health', 4, 2, '添加成功', 1000, 6],
  ['health', 4, 1, '打卡成功', 2000, 6],
  ['health', 7, 0, '打卡成功', 2000, 6],
  ['program', 10, 0, '添加成功', 1000, 4],
] as const)('%s, kind %i, form type %i: says "%s", stays locked and goes back after %i ms', async (page, kind, formType, text, ms, events) => {
  host.intercept = () => envelope({})
  const form = await open(kind, { formType }, page)
  await form.submit({ [form.fields[0].name]: '100' })
  await form.submit()
  await pause(ms - 100)
  expect([toastTexts(), host.navigations, host.events.length]).toEqual([[text], [], events])
  await pause(100)
  expect(host.navigations).toEqual(['navigateBack 1'])
})

it('shows a heart rate\'s result also to a points task, but not once the user has left', async () => {
  const gone = await open(10, { formType: 1 })
  host.intercept = () => gone.unload()
  await gone.submit({ value: '70' })
  expect(host.navigations).toEqual([])

  host.intercept = undefined
  await (await open(10, { formType: 1 })).submit({ value: '70' })
  expect(host.navigations).toEqual([expect.stringMatching(/^redirectTo .*submitSuccess\?type=10&.*&value=70$/)])
})

it('files a reading under the moment at which it is sent, not at which the form was opened, unless he has chosen a time', async () => {
  const [form, dated] = [await open(10), await open(10)]
  dated.time.value = '2026-06-17 14:00:00'
  vi.setSystemTime(new Date(2026, 5, 18, 7))
  for (const each of [form, dated])
    await each.submit({ value: '70' })
  expect(sent('/add')).toMatchObject([{ time: '2026-06-18 07:00:00' }, { time: '2026-06-17 14:00:00' }])
})

it('asks before it saves a weight that is far from the last one', async () => {
  const form = await open(3)
  await form.submit({ weight: (Number(lastOf(FATHER, 'weight').dataValue) + 11).toFixed(1) })
  expect([form.question.isShown, sent('/add')]).toEqual([true, []])
  await form.confirmWeight()
  expect([form.question.isShown, sent('/add')]).toMatchObject([false, [{ height: '171' }]])
})

it('asks also when the last weight comes after his tap', async () => {
  let arrive = () => {}
  const hasArrived = new Promise<void>(resolve => arrive = resolve)
  host.intercept = ({ url }) => url.includes('findLastOne') ? hasArrived.then(() => undefined) : undefined
  const form = await open(3)
  const submitted = form.submit({ height: '171', weight: '150' })
  await pause()
  expect(form.isSaving.value).toBe(true)
  arrive()
  await submitted
  expect([form.question.isShown, form.isSaving.value, sent('/add')]).toEqual([true, false, []])
})

it.each([
  ['he goes back before the last one has come', true],
  ['the last one never comes', false],
])('saves a weight once he has sent it off, also when %s', async (_, goesBack) => {
  let arrive = () => {}
  const hasArrived = new Promise<void>(resolve => arrive = resolve)
  host.intercept = ({ url }) => url.includes('findLastOne') ? hasArrived.then(() => undefined) : undefined
  const form = await open(3)
  form.submit({ height: '171', weight: '150' })
  await pause()
  if (goesBack) {
    form.unload()
    arrive()
  }
  await pause(goesBack ? 20 : 3000)
  expect(sent('/add')).toMatchObject([{ dataValue: '150' }])
})

it('tells of no failure when only the last weight can\'t be had', async () => {
  host.intercept = ({ url }) => url.includes('findLastOne') ? envelope({ code: 500, msg: '系统繁忙' }) : undefined
  await (await open(3)).submit({ height: '171', weight: '150' })
  expect([toastTexts(), sent('/add')]).toMatchObject([[], [{ dataValue: '150' }]])
})

it('has limits of its own in the programmes, and asks nothing there', async () => {
  const form = await open(3, {}, 'program')
  expect(form.fields.map(field => field.rules.max)).toEqual([999, undefined, 999, undefined])
  await form.submit({ weight: '150', waist: '1' })
  expect([toastTexts(), sent('findLastOne')]).toEqual([['添加成功'], []])
})

it('fills in the height of the person who is weighed', async () => {
  expect(lastOf(MOTHER, 'weight').height).toBe(158)
  personById(MOTHER).height = 148
  expect((await open(3, { userId: MOTHER })).figures.height).toBe('148')
  expect((await open(3, { userId: MOTHER }, 'program')).figures.height).toBe('148')
  personById(MOTHER).height = null
  expect((await open(3, { userId: MOTHER })).figures.height).toBe('158')
  storage.remove('userInfoBean')
  expect((await open(3)).figures.height).toBe('171')
})

it('corrects only the girths of a scale\'s weight, and leaves its report too', async () => {
  const bean = { ...lastOf(FATHER, 'weight'), dataValue: '99', upType: RecordSource.Device }
  const form = await open(3, { bean })
  expect([...form.fields.map(field => field.isLocked), form.isTimeLocked]).toEqual([true, true, false, false, true])
  await form.submit({ waist: '90' })
  expect(sent('/edit')).toMatchObject([{ id: bean.id, dataValue: '99', waist: '90', pulse: '', time: bean.time, upType: RecordSource.Own }])
  expect(eventNames()).toEqual(['modifyDataRefresh', 'modifyDataRefresh-detail', 'modifyDataRefresh-home', 'modifyDataRefresh-clockin'])
  expect([toastTexts(), host.navigations]).toEqual([['修改成功'], ['navigateBack 2']])
})

it.each([RecordSource.Family, RecordSource.Butler])('corrects all of a weight that somebody has entered by hand, as with source %i', async (upType) => {
  const form = await open(3, { userId: MOTHER, bean: { ...lastOf(MOTHER, 'weight'), upType } })
  expect([...form.fields.map(field => field.isLocked), form.isTimeLocked]).toEqual([false, false, false, false, false])
})

it.each([
  [1, { dataValue: '5.5', remark: '餐前', time: 'measured', createTime: 'created' }],
  [11, { result: '5.5', time: 'uploaded', testTime: 'measured' }],
])('keeps the measuring time and the source of a corrected kind %i', async (kind, row) => {
  host.intercept = ({ url }) => url.includes('/edit') ? envelope({}) : undefined
  const form = await open(kind, { bean: { ...row, id: 9, upType: RecordSource.Butler } }, 'program')
  expect(form.figures.value).toBe('5.5')
  await form.submit({ value: kind === 1 ? '6' : '37' })
  expect(sent('/edit')).toMatchObject([{ id: 9, time: 'measured', upType: RecordSource.Butler, remark: kind === 1 ? '餐前' : '' }])
})

it('loses nothing of a blood pressure\'s remark, even without the tags', async () => {
  const remark = '起床后,服药前,昨晚没睡好,早上起来有一点点头痛'
  fail('findDbpTagList')
  const form = await open(2, { bean: { ...lastOf(FATHER, 'bloodPressure'), remark } })
  expect(form.remark).toMatchObject({ status: 'failed', note: remark, noteLimit: remark.length, text: remark })

  host.intercept = undefined
  await form.remark!.load()
  expect(form.remark).toMatchObject({ note: '昨晚没睡好,早上起来有一点点头痛', noteLimit: 20 })
  await form.submit()
  expect(lastOf(FATHER, 'bloodPressure')).toMatchObject({ remark, updateTime: expect.any(String) })
})

it.each(['{"id":1', '', 'null', '5', '{}'])('has no form for the unreadable row "%s"', (bean) => {
  expect(entryRequestOf({ option: '1', bean })).toBeUndefined()
})
