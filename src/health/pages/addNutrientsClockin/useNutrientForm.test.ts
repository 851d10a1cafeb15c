import { beforeEach, expect, it, vi } from 'vitest'
import { RecordType } from '@/domain/vitals/metricCodes'
import { useNutrients } from '@/health/pages/healthClockIn/components/nutrients/useNutrients'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { useNutrientForm } from './useNutrientForm'

const open = (query: Record<string, string> = {}) => mountPage(useNutrientForm, { dataType: '21', ...query }).state
const sentTo = (path: string) => host.requests.filter(({ url }) => url.includes(path)).map(({ data }) => data)

beforeEach(() => {
  vi.setSystemTime(new Date(2026, 5, 17, 9, 5))
  signInAs(FATHER)
})

it('loses nothing in a failed upload and a failed save, then saves once, and the member\'s list follows', async () => {
  const list = mountPage(() => useNutrients({ userId: MOTHER, dataType: RecordType.Nutrients })).state
  list.calendar.pick('2025-03-03')
  const form = open({ userId: `${MOTHER}` })
  await form.save()
  await form.tapTile()
  await form.tapTile()
  expect([form.time.value, toastTexts()]).toEqual(['2026-06-17 09:05:00', ['请输入打卡说明', '最多只能上传1张图片']])

  form.pickTime('2025-03-03 09:05:00')
  form.remark.value = '💊'.repeat(25)
  for (const failing of ['upload', 'healthData/add']) {
    host.intercept = ({ url }) => url.includes(failing) ? envelope({ code: 500 }) : undefined
    await form.save()
  }
  host.intercept = undefined
  host.requests = []
  await Promise.all([form.save(), form.save()])
  const record = { userId: MOTHER, dataType: 21, dataValue: '💊'.repeat(20), checkList: [{ imageUrl: expect.stringContaining('uploaded') }] }
  expect([sentTo('upload'), sentTo('healthData/add')]).toEqual([[], [{ ...record, time: '2025-03-03 9:05:00' }]])
  await vi.waitFor(() => expect(list.records.items).toMatchObject([record]))
  expect([host.navigations, !!list.tip.value?.text]).toEqual([[expect.stringMatching(/^redirectTo .*submitSuccess\?.*type=21.*uploaded/)], true])
})

it('keeps the photos of an edited record, and takes none that it can\'t read for a new one', async () => {
  const record = { id: 5, time: '2026-06-16 08:00:00', dataValue: '钙片', checkList: [{ imageUrl: 'a.png' }, { imageUrl: 'b.png' }] }
  host.intercept = () => envelope({})
  await open({ bean: JSON.stringify(record) }).save()
  expect(sentTo('healthData/edit')).toEqual([{ ...record, userId: FATHER, dataType: 21 }])
  expect(open({ bean: '{' }).isUnreadable.value).toBe(true)
})

it('sends no events for a points task', async () => {
  const form = open({ isIntegral: 'true' })
  form.remark.value = '钙片'
  await form.save()
  expect([toastTexts(), host.events, host.navigations]).toEqual([['打卡成功'], [], []])
})
