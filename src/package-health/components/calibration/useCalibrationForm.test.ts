import type { CalibrationKindName, ValueKey } from './checks'
import type { ShowModalOptions } from '@/hooks/useModalPromise'
import dayjs from 'dayjs'
import { expect, it, vi } from 'vitest'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { pointsTransactions } from '~demo/server/points/points'
import { envelope, host } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { calibrationKinds } from './kinds'
import { useCalibrationForm } from './useCalibrationForm'
import { describeRecord } from './wording'

const dayAt8 = (days: number) => dayjs().add(days, 'day').format('YYYY-MM-DD 08:00:00')

function openForm(kind: CalibrationKindName, query = {}) {
  signInAs(FATHER)
  const { form, dialog } = mountPage(() => useCalibrationForm(kind), query).state
  const showModal = vi.fn(async (_?: ShowModalOptions) => true)
  dialog.value = { showModal }

  async function enter(values: Record<string, string>) {
    Object.entries(values).forEach(([key, text]) => form.cards[0].fill(key as ValueKey, text))
    await form.cards[0].setTime(dayAt8(-1))
  }
  return { form, showModal, enter }
}

const time = dayAt8(-1)
const fats = { tc: '4.5', tg: '1.5', hdl: '1.1', ldl: '2.75' }

it.each([
  ['dbp', { higthDbp: '132', lowDbp: '84' }, { calibrations: [{ hsbp: '132', hdbp: '84', bpTime: time }] }, '收缩压（高压）132mmHg 舒张压（低压）84mmHg'],
  ['sugar', { bloodsugar: '6.5', tag: '餐后' }, { bloodsugarModels: [{ tag: '餐后', bloodsugar: '6.5', hour: time }] }, '血糖值：6.5mmol/L 餐后'],
  ['uric', { uaValue: '402' }, { list: [{ uaValue: '402', bpTime: time }] }, '尿酸数值：402μmol/L'],
  ['bloodFat', fats, { list: [{ ...fats, bpTime: time }] }, '总胆固醇：4.50mmol/L 甘油三酯：1.50mmol/L 高密度脂蛋白：1.10mmol/L 低密度脂蛋白：2.75mmol/L'],
] as const)('%s of a member shows her watch\'s value, is sent once and heads her records', async (kindName, values, body, wording) => {
  const { form, enter } = openForm(kindName, { userId: String(MOTHER) })
  await enter(values)
  expect(form.cards[0].estimate?.time).toBe(time.slice(0, 16))
  expect(form.cards[0].estimate?.lines.every(line => Number(line.figure) > 0)).toBe(true)

  form.addCard()
  await Promise.all([form.submit(), form.submit()])
  const kind = calibrationKinds[kindName]
  expect(host.requests.map(request => request.data)).toEqual([{ userId: String(MOTHER), bpTime: time }, { targetUserId: String(MOTHER), ...body }])
  expect(host.navigations).toEqual([`navigateTo ${kind.recordPage}?userId=${MOTHER}`])
  expect(form.cards).toMatchObject([{ reading: { frequency: '第一次', mearsureTime: '' }, estimate: undefined }])

  const { data } = await kind.loadRecords({ userId: MOTHER, pageNum: 1, pageSize: 1 })
  const row = describeRecord(kind, data.records[0])
  expect(row).toMatchObject({ time: time.slice(0, 16), uploader: '上传人：陈建国', source: { text: '家人上传' } })
  expect(row.lines.map(({ label, figure, unit }) => label + figure + unit).join(' ')).toBe(wording)
})

it('goes back to a task list, and is rewarded once a day', async () => {
  host.pages = [{ route: 'tasks' }, { route: 'calibration' }]
  const { form, enter } = openForm('uric', { formType: '1' })
  for (const uaValue of ['400', '410']) {
    await enter({ uaValue })
    await form.submit()
  }
  expect(host.navigations).toEqual(['navigateBack 1', 'navigateBack 1'])
  expect(pointsTransactions.filter(row => row.type === 13)).toMatchObject([{ userId: FATHER }])
})

it('keeps its cards when the user cancels or the submission fails', async () => {
  const { form, enter, showModal } = openForm('uric')
  await enter({ uaValue: '400' })
  showModal.mockResolvedValueOnce(false)
  await form.submit()
  expect(host.requests).toHaveLength(1)

  host.intercept = () => envelope({ code: 500 })
  await form.submit()
  expect([form.cards[0].reading.uaValue, showModal.mock.calls.length, host.navigations]).toEqual(['400', 2, []])

  host.intercept = undefined
  await form.submit()
  expect(showModal).toHaveBeenLastCalledWith({ content: '尊敬的用户您好，系统将在30分钟后完成尿酸校准，请您耐心等待！', showCancel: false })
})

it('gives each card the watch\'s value for its latest time, and none for the future', async () => {
  const { form } = openForm('sugar')
  form.addCard()
  const [first, second] = form.cards
  let answerLate!: () => void
  host.intercept = ({ data }) => data.bpTime === dayAt8(-3) ? new Promise<void>(resolve => answerLate = resolve) : undefined
  const overtaken = first.setTime(dayAt8(-3))
  await Promise.all([first.setTime(dayAt8(-2)), second.setTime(dayAt8(-1))])
  answerLate()
  await overtaken
  expect(form.cards.map(card => `${card.estimate?.time}:00`)).toEqual([dayAt8(-2), dayAt8(-1)])

  await second.setTime(dayAt8(1))
  expect(second.estimate).toBeUndefined()
})

it('takes 21 glucose cards', () => {
  const { form } = openForm('sugar')
  for (let taps = 0; taps < 21; taps++)
    form.addCard()
  expect([form.hasRoom, form.cards.at(-1)?.reading]).toMatchObject([false, { frequency: '第二十一次', tag: '空腹' }])
  expect(host.toasts).toMatchObject([{ title: '血糖校准最多添加21条' }])
})
