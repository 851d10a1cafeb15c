import type { PaperKind } from '@/domain/archive/kinds'
import { beforeEach, expect, it, vi } from 'vitest'
import { ApiModel } from '@/api/model'
import { ArchiveOrder } from '@/domain/archive/archiveQuery'
import { ArchiveKind } from '@/domain/archive/kinds'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { usePaperForm } from './usePaperForm'

beforeEach(() => signInAs(FATHER))

const open = (kind: PaperKind, query: Record<string, string> = {}) => mountPage(() => usePaperForm(kind, query)).state
const sentPaths = () => host.requests.map(({ url }) => url.split('?')[0].split('/').pop())
const scan = { path: '/files/new.png', name: 'new.png', size: 1536 }

async function newestOf(dataType: PaperKind, userId: number = FATHER) {
  const answer = await ApiModel.setting.getHealthDataList({ pageNum: 1, pageSize: 10, dataType, userId, year: '', month: '', orderSort: ArchiveOrder.byUpload })
  return answer.data!.records[0]
}

it('files a member\'s paper once, however often it is tapped, and without the reminder that was switched off', async () => {
  const { form, files, picker, openPicker, openReminderPicker, pickDate, save } = open(ArchiveKind.Check, { userId: `${MOTHER}` })
  await save()
  expect([toastTexts(), host.requests]).toEqual([['请选择检查时间'], []])

  openPicker('time', 'today')
  pickDate('2026-06-01')
  openReminderPicker()
  expect([picker.value, picker.min]).toEqual(['2026-06-01', Date.now()])
  pickDate('2026-09-01')
  Object.assign(form, { name: '心电图', orgName: '社区医院', guidanceAbnormal: 0 })
  files.value = [scan]
  await Promise.all([save(), save()])

  expect(sentPaths()).toEqual(['addUserInfoData', 'addCheckFileData'])
  expect(host.requests[1].data).toEqual({
    dataType: 15,
    userId: MOTHER,
    upType: 5,
    time: '2026-06-01 00:00:00',
    name: '心电图',
    orgName: '社区医院',
    guidanceAbnormal: 0,
    reminderDate: '',
    remark: '',
    checkList: [{ imageUrl: '/files/new.png', name: 'new.png', remark: '1.5KB' }],
  })
  expect(host.events.map(({ name }) => name)).toEqual(['refresExaminationList'])
  await vi.waitFor(() => expect(host.navigations).toHaveLength(1))
})

it('swaps a file only once the change is saved', async () => {
  const record = await newestOf(ArchiveKind.Medication)
  const [removed] = record.medicationList!
  const { form, files, save } = open(ArchiveKind.Medication, { bean: JSON.stringify(record) })
  expect([form.medicineName, form.startTime]).toEqual([record.medicineName, record.startTime!.slice(0, 10)])
  files.value = [...files.value.slice(1), scan]

  host.requests = []
  host.intercept = ({ url }) => url.includes('editCheckFileData') ? envelope({ code: 500 }) : undefined
  await save()
  expect([sentPaths(), toastTexts().at(-1), host.events]).toEqual([['addUserInfoData', 'editCheckFileData'], '修改失败', []])

  host.requests = []
  host.intercept = undefined
  await save()
  expect(sentPaths()).toEqual(['addUserInfoData', 'editCheckFileData', 'addUserInfoData', 'deleteFiles'])
  const { medicationList, upType, startTime } = await newestOf(ArchiveKind.Medication)
  expect([upType, startTime]).toEqual([record.upType, record.startTime])
  expect(medicationList!.map(({ imageUrl }) => imageUrl)).toEqual([...record.medicationList!.slice(1).map(({ imageUrl }) => imageUrl), scan.path])
  expect(medicationList!.some(({ id }) => id === removed.id)).toBe(false)
  await vi.waitFor(() => expect(host.navigations).toHaveLength(1))
})

it('opens and keeps a stored date without leading zeros', async () => {
  const stored = { id: 5, time: '2024-5-9 00:00:00', name: '头晕', orgName: '社区医院', visitList: [{ id: 1, imageUrl: '/a.png' }] }
  const { form, save } = open(ArchiveKind.Visit, { bean: JSON.stringify(stored) })
  expect(form.time).toBe('2024-05-09')
  host.intercept = () => envelope({})
  await save()
  expect(host.requests.find(({ url }) => url.includes('editCheckFileData'))?.data).toMatchObject({ time: '2024-05-09 00:00:00' })
})

it('leaves although the removed files could not be deleted', async () => {
  const { files, save } = open(ArchiveKind.Medication, { bean: JSON.stringify(await newestOf(ArchiveKind.Medication)) })
  files.value = [scan]
  host.intercept = ({ url }) => url.includes('deleteFiles') ? envelope({ code: 500 }) : undefined
  await save()
  await vi.waitFor(() => expect(host.navigations).toHaveLength(1))
})

it.each([
  ['{', true, 0],
  ['{"id":5,"name":"体检","reminderDate":null,"examinationList":null}', false, 0],
  ['{"id":5,"examinationList":[{"id":1,"imageUrl":null},{"id":2,"imageUrl":"/a.png"}]}', false, 1],
])('opens %s', (bean, isUnreadable, fileCount) => {
  const state = open(ArchiveKind.Examination, { bean })
  expect([state.isUnreadable, state.files.value.length, state.form.hasReminder]).toEqual([isUnreadable, fileCount, false])
})
