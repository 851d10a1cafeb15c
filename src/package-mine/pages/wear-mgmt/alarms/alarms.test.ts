/*
 * Runs the alarm list and the alarm editor against a simulated T1 watch, and checks what the watch
 * holds afterwards as well as what the pages show. The list hands its alarms to the editor through
 * a stubbed opener channel; an editor opened without them must read the watch itself. The writes
 * are recorded anew for each test, to show that a refused change was really kept from the watch.
 */
import type { Modal } from '@/hooks/useModalPromise'
import { beforeEach, expect, it, vi } from 'vitest'
import { getCurrentInstance, ref } from 'vue'
import { emitAppEvent } from '@/events'
import { setSilent } from '~demo/devices/switches'
import { host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { connectAndReport, recordWrites, runFor, runUntil, settled, startWithWatch } from '~tests/unit/watches'
import { t1Alarms } from './t1Alarms'
import { useAlarmEditor } from './useAlarmEditor'
import { useAlarmList } from './useAlarmList'

/**
 * Agrees to each deletion.
 */
const dialog = ref<Modal>({ showModal: async () => true })
const alarmWrites = (writes: string[]) => writes.filter(write => write.startsWith('23')).length
const stored = () => settled(t1Alarms.read())

/** Opened by the list with what it hands over, or by its address. */
function mountEditor(message?: { alarmData: object[], index: number }) {
  return mountPage(() => {
    // Calls the listener as soon as it is registered, so the form is filled before a test looks at
    // it.
    const on = (event: string, listener: (payload: unknown) => void) => event === 'alarmDataLoaded' && message && listener(message)
    getCurrentInstance()!.appContext.config.globalProperties.getOpenerEventChannel = () => ({ on })
    return useAlarmEditor(t1Alarms)
  }).state
}

async function mountList() {
  const page = mountPage(() => useAlarmList(t1Alarms, '/editor', dialog))
  // The tests pick alarms by index, and there is no list until the first read has ended.
  await runUntil(() => page.state.alarms.value)
  return page
}

let writes: string[]

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The editor needs a page behind it to go back to.
  host.pages = [{ route: 'list' }, { route: 'editor' }]
  writes = recordWrites(startWithWatch('T1'))
  await connectAndReport()
})

it('switches and deletes an alarm on the watch', async () => {
  const { state: list } = await mountList()
  expect(list.alarms.value).toEqual([
    { id: 0, isOn: true, type: 2, time: '07:30', days: [1, 1, 1, 1, 1, 1, 1] },
    { id: 1, isOn: false, type: 1, time: '16:00', days: [0, 1, 1, 1, 1, 1, 0] },
  ])
  await settled(list.toggle(list.alarms.value![1]))
  await settled(list.remove(list.alarms.value![0]))
  expect(await stored()).toMatchObject([{ id: 1, isOn: true, time: '16:00' }])
  expect(toastTexts()).toEqual(['闹钟已开启', '删除成功'])
  // Alarm 1 is now the first and last in the list, so this has the watch take an empty one.
  await settled(list.remove(list.alarms.value![0]))
  expect([await stored(), list.alarms.value]).toEqual([[], []])
})

it('changes one alarm, and leaves the others as they are', async () => {
  const { state: list } = await mountList()
  // Outside this mode `edit` does nothing.
  list.isEditing.value = true
  list.edit(list.alarms.value![0])
  const { event, payload } = await runUntil(() => host.handedOver[0])
  expect([event, payload.index, list.isEditing.value]).toEqual(['alarmDataLoaded', 0, false])

  const editor = mountEditor(payload)
  expect([host.titles.at(-1), editor.form.value]).toEqual(['编辑闹钟', { time: '07:30', days: [1, 1, 1, 1, 1, 1, 1], type: 2 }])
  // Alarm 1 has this time, and counts although it is off. The objection comes before the write, so
  // the watch is sent nothing.
  editor.setTime('16:00')
  await settled(editor.confirm())
  expect([toastTexts(), alarmWrites(writes)]).toEqual([['该时间已有闹钟，请选择其他时间'], 0])

  editor.setTime('08:05')
  editor.chooseDays()
  // Answers `chooseDays` in place of the page where the week is picked, with just the first day
  // chosen.
  emitAppEvent('updateSelectWeek', [1, 0, 0, 0, 0, 0, 0].map(value => ({ text: '', value })))
  await settled(editor.confirm())
  await runFor(20)
  expect(host.navigations.at(-1)).toBe('navigateBack 1')
  expect(await stored()).toMatchObject([{ id: 0, isOn: true, type: 2, time: '08:05', days: [1, 0, 0, 0, 0, 0, 0] }, { id: 1, isOn: false, time: '16:00' }])
})

it('never overwrites alarms that it has not read', async () => {
  const editor = mountEditor()
  editor.setTime('21:30')
  // The editor has no list, and now can't read one either. A T1 write replaces all alarms, so
  // writing here would wipe the two that the watch holds. The chosen 21:30 must stay for the next
  // try.
  setSilent(true)
  await settled(editor.confirm())
  expect([alarmWrites(writes), editor.form.value.time]).toEqual([0, '21:30'])
  setSilent(false)
  // This time the read finds ids 0 and 1 taken, so the new alarm gets 2.
  await settled(editor.confirm())
  expect((await stored()).map(({ id, time }) => `${id} ${time}`)).toEqual(['0 07:30', '1 16:00', '2 21:30'])
})

it('adds no sixth alarm', async () => {
  const five = t1Alarms.ids.map(id => ({ id, isOn: true, type: 1, time: `0${id}:00`, days: [] }))
  // Fills ids 0 to 4 at once. This is the one write that is counted at the end.
  await settled(t1Alarms.write(five[0], five))
  const { state: list } = await mountList()
  list.add()
  // An index of -1 asks for a new alarm. The editor must refuse it by itself, whatever the list
  // has checked, so the same toast comes twice.
  await settled(mountEditor({ alarmData: five, index: -1 }).confirm())
  expect([toastTexts(), host.handedOver, alarmWrites(writes)]).toEqual([['最多只能添加5个闹钟', '最多只能添加5个闹钟'], [], 1])
})
