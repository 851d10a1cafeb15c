import type { VitalSignTab } from './views'
import type { PeriodReading } from '@/domain/vitals/abnormalReadings'
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { PeriodType } from '@/domain/vitals/metricCodes'
import { tagOf } from '@/features/vitals/DataMetric/metricCell'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { FATHER, MOTHER } from '~demo/server/data/people'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { circleText } from '../circleText'
import { tooltipText } from '../report/chartOption'
import { useVitalSignView } from './useVitalSignView'

const DAY = { type: PeriodType.Day, date: '2024-03-05' }
const MONTH = { type: PeriodType.Month, date: '2024-03-01' }
const EIGHT_O_CLOCK = new Date(2024, 2, 5, 8).getTime() / 1000

const hourly = (readings: Omit<PeriodReading, 'time'>[]) => readings.map((reading, hour) => ({ ...reading, time: EIGHT_O_CLOCK + hour * 3600 }))
const each = (field: string, ...values: number[]) => values.map(value => ({ [field]: value }))
const texts = (cells: { label: string, value: unknown }[]) => cells.map(({ label, value }) => `${label} ${value}`).join(', ')
const isReport = (request: { url: string }) => request.url.includes('/findNow')

beforeEach(() => void signInAs(FATHER))

function mount(type: VitalSignTab, sex = '1') {
  const showModal = vi.fn()
  const { state, hide, show } = mountPage(() => useVitalSignView({ type, userId: MOTHER, sex }, ref({ showModal })))
  return { ...state, hide, show, showModal, press: (label: string) => state.buttons.value.find(button => button.label === label)!.run() }
}

async function show(type: VitalSignTab, { report = null, latest = null, sex }: { report?: object | null, latest?: object | null, sex?: string }) {
  host.intercept = request => envelope({ data: isReport(request) ? report : latest })
  const view = mount(type, sex)
  await view.loadData(DAY)
  await vi.waitUntil(() => 'value' in view.latest.value)
  return view
}

it.each<[VitalSignTab, object[], string]>([
  ['hr', each('hrData', 45, 72, 110, 120), '正常 1, 心动过速 2, 心动过缓 1'],
  ['so', each('soData', 88, 92, 94), '正常 0, 供氧不足 2, 低血氧 1'],
  ['resp', each('respiratory', 5, 10, 16), '正常 1, 呼吸过速 0, 呼吸过缓 1'],
  ['temp', each('temp', 30, 36.5, 37.5, 39.5), '正常 1, 高温 2'],
  ['sugar', each('xtDate', 3, 6, 12, 13), '正常 1, 高血糖 2, 低血糖 1'],
  ['dbp', [{ highDbp: 150, lowDbp: 95 }, { highDbp: 120, lowDbp: 80 }, { highDbp: 110, lowDbp: 55 }], '正常 1, 高血压 1, 低血压 1'],
])('%s counts its readings by grade, and invalid ones nowhere', async (type, readings, counts) => {
  const view = await show(type, { report: { model: hourly(readings) } })
  expect(texts(view.counts.value)).toBe(counts)
})

it.each<[VitalSignTab, object, boolean]>([
  ['dbp', { gdbp: 185, ddbp: 115 }, true],
  ['dbp', { gdbp: 132, ddbp: 82 }, false],
  ['dbp', { gdbp: 0, ddbp: 0 }, false],
  ['temp', { esTemp: 37.9 }, true],
  ['uric', { data: { uaValue: 380 } }, true],
])('%s warns in its ring of %j: %s', async (type, latest, isAbnormal) => {
  expect((await show(type, { latest, sex: '2' })).latest.value.isAbnormal).toBe(isAbnormal)
})

it('shows the pressure of this morning, not of last night, to whoever comes back, and leaves a chart that has nothing new as it was dragged', async () => {
  const report = { model: hourly([{ highDbp: 120, lowDbp: 80 }]) }
  const { latest, chartData, hide, show: comeBack } = await show('dbp', { report, latest: { gdbp: 120, ddbp: 80 } })
  const chart = chartData.value

  hide()
  host.intercept = request => envelope({ data: isReport(request) ? report : { gdbp: 185, ddbp: 115 } })
  comeBack()
  await vi.waitUntil(() => latest.value.value === '185/115')
  expect(host.requests.filter(isReport)).toHaveLength(2)
  expect(chartData.value).toBe(chart)

  report.model.push({ highDbp: 182, lowDbp: 112, time: EIGHT_O_CLOCK + 3600 })
  hide()
  comeBack()
  await vi.waitUntil(() => chartData.value !== chart)
})

it('grades a member\'s uric acid by her own sex, under whichever name it comes, and lists what it counts', async () => {
  const model = hourly([{ uaValue: 300 }, { uaValue: 0, value: 380 }, { xtDate: '400' }])
  const view = await show('uric', { report: { model }, sex: '2' })
  expect(texts(view.counts.value)).toBe('正常 1, 高尿酸 2')
  expect(view.scopeDesc).toBe('正常尿酸：89-359μmol/L')
  expect(tooltipText(view.chartData.value!, 9 * 6)).toBe('380μmol/L\n09:00  高尿酸')

  const high = view.counts.value[1]
  high.click!(high)
  expect(appCache.get('health-exception-data')).toEqual([{ values: '380', time: model[1].time }, { values: '400', time: model[2].time }])
  expect(host.navigations.map(decodeURIComponent)).toEqual([`navigateTo /package-health-self/pages/health-exception/index?navTitle=高尿酸&dataType=8&sex=2&userId=${MOTHER}`])
})

it.each<[VitalSignTab, object, string]>([
  ['hr', { avg: 72.31, max: '72', min: 0 }, '平均心率 72.4, 最高心率 72, 最低心率 --'],
  ['temp', { avg: 36.1 + 0.2, max: 36.51 }, '平均体温 36.3, 最高体温 36.6, 最低体温 --'],
  ['dbp', { highAvg: 128.01, lowAvg: 80, highMax: 150 }, '平均血压 128.1/80, 最高血压 150/0, 最低血压 0/0'],
])('%s rounds its statistics up to one decimal', async (type, value, statistics) => {
  const view = await show(type, { report: { value } })
  expect(texts(view.statistics.value)).toBe(statistics)
})

it.each([['hr', false], ['dbp', false], ['sugar', true], ['uric', true]] as const)('%s shows dashes, untagged zeros and no chart when there are no readings', async (type, datedNow) => {
  const view = await show(type, {})
  expect(circleText(view.latest.value.value)).toBe('--')
  expect(Boolean(view.latest.value.date && view.latest.value.time)).toBe(datedNow)
  expect(view.counts.value.filter(cell => cell.value !== 0 || tagOf(cell))).toEqual([])
  expect(view.chartData.value).toEqual({})
})

it('grades glucose by the stored bounds, without asking the phone\'s slow storage for each reading', async () => {
  storage.set('sugarMax', 7.8)
  const reads = vi.spyOn(uni, 'getStorageSync')
  const view = await show('sugar', { report: { model: hourly(each('xtDate', 8, ...Array.from<number>({ length: 500 }).fill(6))) } })
  expect(texts(view.counts.value)).toBe('正常 500, 高血糖 1, 低血糖 0')
  expect(reads.mock.calls.length).toBeLessThan(500)
})

it('explains the modelling of uric acid only while it lasts', async () => {
  const labels = async (status: number) => (await show('uric', { latest: { status } })).buttons.value.map(button => button.label)
  expect(await labels(1)).toContain('建模说明')
  expect(await labels(0)).not.toContain('建模说明')
})

it('drops the late answer for a period that is no longer chosen', async () => {
  let answerDay!: () => void
  const dayIsDue = new Promise<void>(resolve => answerDay = resolve)
  host.intercept = async ({ data }) => {
    if (data.type === PeriodType.Day)
      await dayIsDue
    return envelope({ data: { value: { avg: data.type === PeriodType.Day ? 60 : 80 } } })
  }
  const view = mount('hr')
  const day = view.loadData(DAY)
  await view.loadData(MONTH)
  answerDay()
  await day
  expect(view.statistics.value[0].value).toBe(80)
})

it('keeps its figures when a refresh fails, but never shows them under another period', async () => {
  const view = await show('sugar', { report: { model: hourly(each('xtDate', 6)) }, latest: { bloodsugar: 6, time: '2024-03-05 08:00' } })
  expect(view.chartData.value?.xData).toHaveLength(24)

  host.intercept = () => envelope({ code: 500 })
  await view.press('动态血糖')
  expect([view.counts.value[0].value, view.lacksLatest.value]).toEqual([1, false])
  await view.loadData(MONTH)
  await expect.poll(() => [view.counts.value[0].value, view.chartData.value, view.status.value]).toEqual(['--', undefined, 'failed'])

  host.requests.length = 0
  await view.press('动态血糖')
  expect(host.requests.map(request => request.data)).toEqual([{ userId: MOTHER }, { id: MOTHER, type: 3, date: '2024-03' }])
})

it('tells the HbA1c, or why there is none yet', async () => {
  const view = await show('sugar', {})
  for (const data of [{ code: 2, hemoglobin: 6.456 }, { code: 1 }]) {
    host.intercept = () => envelope({ data })
    await view.press('糖化血红蛋白')
  }
  expect(view.showModal.mock.calls).toMatchObject([[{ content: '您当前糖化血红蛋白值为\n6.46%' }]])
  expect(toastTexts()).toEqual(['未满90天，暂未出具糖化血红蛋白信息！'])
})
