import type { HealthMainInfo } from '@/domain/vitals/healthIndex'
import { describe, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { ApiModel } from '@/api/model'
import * as runtime from '@/bluetooth/runtime'
import { PlanType } from '@/domain/plans/plans'
import { HealthStatusCode } from '@/domain/reports/healthStatus'
import { RecordType } from '@/domain/vitals/metricCodes'
import { WatchConnectState } from '@/domain/watch/connectState'
import { emitAppEvent } from '@/events'
import { keepMeasured } from '@/features/reports/functionLists'
import { useUserStore } from '@/store/modules/user'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { appCache } from '@/utils/cache'
import { storage } from '@/utils/storage'
import { DAUGHTER, FATHER, MOTHER } from '~demo/server/data/people'
import { familyLinks } from '~demo/server/family/family'
import { deliver, envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { signInAs } from '~tests/unit/session'
import { clockInTileOf } from './clockInTiles'
import { adviceOf } from './deviceCard'
import { openDiseaseWarning, openMetric, openRanking } from './links'
import { useHealthTab } from './useHealthTab'

const requestsTo = (path: string) => host.requests.filter(({ url }) => url.split('?')[0].endsWith(path))
const connectSources = () => host.events.filter(({ name }) => name === 'watch-bluetooth-connect').map(({ payload }) => payload)
const storedBounds = () => [storage.get('sugarMin'), storage.get('sugarMax'), storage.get('bloodFatStandardValue')?.minHdl]
const storedFunctions = () => (['health-monitor-view-type', 'intelligent-view-type'] as const).flatMap(key => storage.get(key) ?? [])
const storedTypes = () => storedFunctions().map(({ type }) => type)
const FATHERS_BOUNDS = [3.9, 7.8, 1.04]
const NO_BOUNDS = [undefined, undefined, undefined]

function answerWith(bodies: Record<string, Parameters<typeof envelope>[0]>) {
  host.intercept = ({ url }) => Object.entries(bodies).filter(([path]) => url.split('?')[0].endsWith(path)).map(([, body]) => envelope(body))[0]
}

/** Until the demo has answered all that was asked, and what the answers led to. */
async function answers() {
  for (let count = -1; count !== host.requests.length;) {
    count = host.requests.length
    await new Promise(resolve => setTimeout(resolve))
  }
}

/** The back end answers now; the phone hears it when the returned function is called. */
function holdAnswers() {
  let release!: () => void
  const released = new Promise<void>(resolve => release = resolve)
  host.intercept = request => Promise.all([deliver(request), released]).then(([answer]) => answer)
  return () => {
    release()
    return answers()
  }
}

function mountTab() {
  const held = { reloadClockIns: vi.fn(), openEvaluationForm: vi.fn() }
  const page = mountPage(() => useHealthTab(held))
  const tab = page.state
  return {
    ...page,
    ...held,
    tab,
    choose: (id: number) => tab.family.choose(tab.family.tabs.value.find(({ value }) => value === id)!),
    values: () => ({ card: tab.card.value && { ...tab.card.value, healthTips: [] }, monitor: tab.monitor.value, estimates: { ...tab.estimates.value, boundsVersion: 0 } }),
  }
}

async function openTab() {
  signInAs(FATHER)
  const page = mountTab()
  await answers()
  await vi.waitUntil(() => page.tab.isPainted.value)
  return page
}

describe('whose values are shown', () => {
  it('keeps nothing of the former person but the reports\' lists while the next one\'s answers are awaited, or after they failed', async () => {
    const { tab, choose, values } = await openTab()
    const fathers = values()
    const fathersFunctions = storedFunctions()
    expect([storedBounds(), fathersFunctions.length]).toEqual([FATHERS_BOUNDS, 14])

    host.intercept = () => envelope({ code: 500 })
    choose(MOTHER)
    for (const status of ['loading', 'failed']) {
      expect([tab.cardStatus.value, tab.tilesStatus.value]).toEqual([status, status])
      expect([values(), tab.config.value, storedBounds(), storedFunctions()]).toEqual([{ monitor: {}, estimates: { boundsVersion: 0 } }, {}, NO_BOUNDS, fathersFunctions])
      await answers()
    }

    choose(FATHER)
    expect([values(), storedBounds(), storedFunctions()]).toEqual([fathers, FATHERS_BOUNDS, fathersFunctions])
  })

  it('drops the late answers about someone who is no longer chosen', async () => {
    const { tab, choose, values } = await openTab()
    const fathers = values()
    const answerForMother = holdAnswers()
    choose(MOTHER)
    await answers()
    host.intercept = undefined
    choose(FATHER)
    await answers()
    await answerForMother()

    expect([values(), storedBounds()]).toEqual([fathers, FATHERS_BOUNDS])
    expect(tab.card.value?.deviceType).toBe('T1')
    expect(appCache.get('device-card-info')).toMatchObject({ deviceType: 'T1' })
  })

  it('leaves a member\'s bounds and functions for other pages, yet starts anew with the user\'s own values and bounds', async () => {
    const first = await openTab()
    const fathers = first.values()
    first.choose(MOTHER)
    const version = first.tab.estimates.value.boundsVersion
    await answers()
    expect(storedBounds()).toEqual([4.4, 9, 1.29])
    expect(first.tab.estimates.value.boundsVersion).toBeGreaterThan(version)
    expect(storage.get('health-monitor-view-type')).toContainEqual({ type: 'ecg', name: '心电' })
    // In the reports each has the cards of his own watch, and of the daughter's nothing is known.
    const cards = ['hr', 'ecg'].map(sourceType => ({ sourceType }))
    expect([FATHER, MOTHER, DAUGHTER].map(id => keepMeasured(cards, id).length)).toEqual([1, 2, 2])
    first.unload()

    holdAnswers()
    expect([mountTab().values(), storedBounds()]).toEqual([fathers, FATHERS_BOUNDS])
  })

  it('puts its person\'s bounds back as soon as it is shown again', async () => {
    const { show } = await openTab()
    storage.set('sugarMax', 9)
    holdAnswers()
    show()
    await nextTick()
    expect(storedBounds()).toEqual(FATHERS_BOUNDS)
  })

  it('takes no late answer about a member once a new tab has replaced it, though the web never unmounts it', async () => {
    const first = await openTab()
    const answerForMother = holdAnswers()
    first.choose(MOTHER)
    await answers()
    first.fire('unload')
    host.intercept = undefined
    const { tab } = mountTab()
    await vi.waitUntil(() => tab.isPainted.value)
    await answers()
    await answerForMother()
    expect(storedBounds()).toEqual(FATHERS_BOUNDS)
    expect(storedTypes()).not.toContain('ecg')
  })

  it('keeps a member on the screen and the user in the cache when his watch reports meanwhile', async () => {
    const { tab, choose } = await openTab()
    const answerForFather = holdAnswers()
    emitAppEvent('reportDataSuccess')
    await answers()
    host.intercept = undefined
    choose(MOTHER)
    emitAppEvent('reportDataSuccess')
    await answers()
    await answerForFather()
    expect([tab.card.value, appCache.get('device-card-info')]).toMatchObject([{ deviceType: 'X3' }, { deviceType: 'T1' }])
  })

  it('goes back to the user when the chosen member was unlinked', async () => {
    const { tab, choose, show } = await openTab()
    choose(MOTHER)
    await answers()
    const link = familyLinks.shift()!
    show()
    await answers()

    expect(tab.family.tabs.value.map(({ label }) => label)).toEqual(['自己', '女儿'])
    expect([tab.family.isSelf.value, tab.card.value?.deviceType]).toEqual([true, 'T1'])
    expect(host.toasts).toEqual([])

    familyLinks.unshift(link)
    show()
    await answers()
    expect([tab.family.tabs.value.length, tab.family.isSelf.value]).toEqual([3, true])
  })

  it.each([FATHER, MOTHER])('showing %d, neither asks nor stores anything under the session of whoever signs in next', async (id) => {
    const { choose, show } = await openTab()
    choose(id)
    await answers()
    const release = holdAnswers()
    show()
    await answers()
    await useUserStore().logout()
    signInAs(DAUGHTER)
    host.requests.length = 0
    await release()
    expect([host.requests, storedBounds(), appCache.get('device-card-info')]).toEqual([[], NO_BOUNDS, false])
  })

  it('stores nothing that arrives after a sign-out, and leads a guest to the login page', async () => {
    signInAs(FATHER)
    const release = holdAnswers()
    const { show } = mountTab()
    await answers()
    await useUserStore().logout()
    await release()
    expect([...host.storage.keys()].filter(key => /health|sugar|blood|intelligent|device-card/i.test(key))).toEqual([])

    const logout = vi.spyOn(useUserStore(), 'logout')
    host.requests.length = 0
    show()
    expect([logout.mock.calls.length, host.requests]).toEqual([1, []])
  })
})

it.each([
  ['after the paint of its cached values', [], 0],
  ['at once when the cache can\'t fill the first screen', ['health-monitor-view-type' as const], 1],
])('asks %s', async (_, missing, askedAtOnce) => {
  (await openTab()).unload()
  appCache.remove(missing)
  host.requests.length = 0
  mountTab()
  await nextTick()
  expect(requestsTo('customer/index')).toHaveLength(askedAtOnce)
  await vi.waitFor(() => expect(requestsTo('customer/index')).toHaveLength(1))
})

it('reads empty answers as no watch, too little data and no bounds, and keeps the tiles and the ranking', async () => {
  const { tab, show } = await openTab()
  const { types } = tab.monitor.value
  answerWith({ 'customer/index': {}, 'healthAssessment': { data: {} }, 'ListMini': {}, 'findRankSetting': {}, 'StandardValue': { data: { min: 0, max: '0.0' } }, 'FatStandar': {} })
  show()
  await answers()

  expect(tab.card.value).toMatchObject({ watchType: -1, wearingDays: 0, healthLevel: 0, star: 0 })
  expect([tab.monitor.value, tab.rankSetting.value?.rankStatus, storedBounds()]).toEqual([{ records: {}, types }, 1, NO_BOUNDS])
})

it('takes no former level for today\'s when that can\'t be had, and grades nobody by the usual bounds for want of his own', async () => {
  (await openTab()).unload()
  answerWith({ healthAssessment: { code: 500 }, StandardValue: { code: 500 } })
  const { tab, choose } = mountTab()
  expect([tab.card.value?.healthLevel, tab.estimates.value.ungraded]).toEqual([HealthStatusCode.Ill, []])
  await vi.waitUntil(() => tab.levelStatus.value === 'failed')
  expect([tab.card.value?.healthLevel, tab.estimates.value.ungraded]).toEqual([undefined, []])

  choose(MOTHER)
  await answers()
  expect(tab.estimates.value.ungraded).toEqual(['sugar'])
  host.intercept = undefined
  choose(FATHER)
  await answers()
  expect(tab.card.value?.healthLevel).toBe(HealthStatusCode.Ill)
})

it.each<[string, HealthMainInfo, string?, RegExp?]>([
  ['a normal heart rate', { hrData: { hr: 72, hrTime: 1, hrMessage: '正常' } }, '118/76', /^所有指标正常/],
  ['a cholesterol without bounds', { bloodFatData: { value: 4.5, time: 1 } }, '0/0', /^所有指标正常/],
  ['a high one without bounds', { bloodFatData: { value: 7.4, time: 1 } }],
  ['a blood pressure that was entered', {}, '192/118'],
  ['one that the back end calls low', { dbpData: { GDbp: 185, DDbp: 55, DbpTime: 1, DbpMessage: '低血压' } }],
  ['a temperature too low to be well', { tempData: { esTemp: 34.2, tempTime: 1, tempMessage: '正常' } }, undefined, /^$/],
  ['a heart rate without a word', { hrData: { hr: 180, hrTime: 1 } }],
])('praises a healthy day only when no newest figure is abnormal: %s', async (_, info, pressure = '118/76', advice = /^有异常指标/) => {
  answerWith({ 'FatStandar': {}, 'selectNow': {}, 'customer/index': { data: { watchType: 0, ...info } }, 'healthAssessment': { data: { assessment: { status: 1, healthScore: 5 } } } })
  const { tab } = await openTab()
  // His clock-ins have not come yet.
  expect(adviceOf(tab.card.value!) ?? '').not.toMatch(/^所有指标正常/)
  tab.takeClockIns([clockInTileOf({ type: RecordType.BloodPressure, name: '血压', value: pressure, time: 1, times: 1, status: 1 })])
  expect(adviceOf(tab.card.value!) ?? '').toMatch(advice)
})

it('praises only while all four blood fats are known to be normal, and asks for them without a word', async () => {
  const answerWithFats = (answer: Parameters<typeof envelope>[0]) => answerWith({
    'customer/index': { data: { watchType: 0, bloodFatData: { value: 4.5, time: 1 } } },
    'healthAssessment': { data: { assessment: { status: 1 } } },
    'bloodfat/selectNow': answer,
  })
  const fats = { tc: 4.5, tg: 1.2, hdl: 1.3, ldl: 3.2 }
  answerWithFats({ data: { data: { ...fats, tg: 8.6 } } })
  const { tab, choose, show } = await openTab()
  tab.takeClockIns([])
  expect(adviceOf(tab.card.value!)).toBeUndefined()

  answerWithFats({ data: { data: fats } })
  emitAppEvent('savedLate')
  await answers()
  expect(adviceOf(tab.card.value!)).toMatch(/^所有指标正常/)

  answerWithFats({ code: 500 })
  show()
  await answers()
  expect([adviceOf(tab.card.value!), toastTexts()]).toEqual([undefined, []])

  answerWithFats({ data: null })
  choose(MOTHER)
  await answers()
  expect(adviceOf(tab.card.value!)).toMatch(/^所有指标正常/)
})

it('does not praise while a figure waits for its bounds', async () => {
  answerWith({ 'customer/index': { data: { watchType: 0, bloodSugarData: { bloodsugar: 12, time: 1 } } }, 'healthAssessment': { data: { assessment: { status: 1 } } }, 'StandardValue': { code: 500 } })
  const { tab } = await openTab()
  tab.takeClockIns([])
  expect([tab.card.value?.healthLevel, adviceOf(tab.card.value!)]).toEqual([1, undefined])
})

it('keeps the group of tiles across the family, unless the next person lacks it', async () => {
  const { tab: { tileGroups }, choose } = await openTab()
  tileGroups.index.value = 1
  choose(MOTHER)
  await answers()
  expect(tileGroups.key.value).toBe('algo')

  answerWith({ ListMini: { data: { healthMonitoringList: [{ type: 'hr' }], algoSimulationList: [{ type: '' }] } } })
  choose(DAUGHTER)
  await answers()
  expect([tileGroups.index.value, tileGroups.list.value]).toEqual([0, [{ key: 'health', label: '健康监测' }]])
})

describe('the watch', () => {
  it('is asked for at every show, and its report reloads only a tab that is shown', async () => {
    const { tab, hide, show, reloadClockIns } = await openTab()
    emitAppEvent('reportDataSuccess')
    hide()
    emitAppEvent('reportDataSuccess')
    await answers()
    expect(['customer/index', 'findDefaultPlanList', 'healthAssessment'].map(path => requestsTo(path).length)).toEqual([2, 2, 1])

    tab.plans.activeSlide.value = 2
    show()
    tab.reconnect()
    await nextTick()
    expect([tab.plans.activeSlide.value, tab.plans.slides.value.length, reloadClockIns.mock.calls.length]).toEqual([0, 4, 2])
    expect(connectSources()).toEqual([{ source: 'health.onShow' }, { source: 'health.onShow' }, { source: 'health.manualReconnect', isTap: true }])
  })

  it.each([
    [WatchConnectState.CONNECTED, FATHER, { reports: 1, connects: [] }],
    [WatchConnectState.CONNECTED, MOTHER, { reports: 0, connects: [] }],
    [WatchConnectState.CONNECTING, FATHER, { reports: 0, connects: [] }],
    [WatchConnectState.WAITING, MOTHER, { reports: 0, connects: [{ source: 'health.pullDownRefresh' }] }],
  ])('in state %s, a pull-down on %d gives %j', async (connectStatus, id, outcome) => {
    const report = vi.spyOn(runtime, 'reportWatchData').mockReturnValue(new Promise(() => {}))
    const { tab, choose } = await openTab()
    choose(id)
    useWatchStatusStore().updateStatus({ connectStatus })
    const start = performance.now()
    await tab.refresh()
    expect(performance.now() - start).toBeGreaterThan(490)
    expect({ reports: report.mock.calls.length, connects: connectSources().slice(1) }).toEqual(outcome)
  })

  it('takes the battery of the user\'s own 4G watch only', async () => {
    answerWith({ 'customer/index': { data: { watchType: 1, power: 80 } } })
    const { choose } = await openTab()
    answerWith({ 'customer/index': { data: { watchType: 1, power: 15 } } })
    choose(MOTHER)
    await answers()
    expect(useWatchStatusStore().powerLevel).toBe(80)
  })
})

describe('the sleep self-evaluation', () => {
  it('opens with the stored one from the first time on, and not when that can\'t be had or a member is shown by then', async () => {
    const { tab, choose, openEvaluationForm } = await openTab()
    await ApiModel.program.saveSleepEvaluation({ score: 2, description: '半夜醒了两次' })
    await tab.plans.openSleepEvaluation()
    await Promise.all([tab.plans.openSleepEvaluation(), choose(MOTHER)])
    choose(FATHER)
    answerWith({ findDefaultPlan: { code: 500 } })
    await tab.plans.openSleepEvaluation()
    expect(openEvaluationForm.mock.calls).toEqual([[{ sleepEvaluatScore: 2, sleepEvaluatDescription: '半夜醒了两次' }]])
  })

  it('is marked as done on its card only when it was saved', async () => {
    const { tab } = await openTab()
    for (const [code, status, toasts] of [[500, 0, ['不行']], [0, 1, ['不行', '已提交']]] as const) {
      answerWith(code ? { 'evaluation/add': { code, msg: '不行' } } : {})
      await tab.plans.saveSleepEvaluation({ score: 5, remark: '' })
      expect([tab.plans.slides.value.find(plan => plan.proType === PlanType.Sleep)?.sleepEvaluationStatus, toastTexts()]).toEqual([status, toasts])
    }
  })
})

it('leads from tiles and banners to their pages, and says why the warning is not ready', async () => {
  const { tab } = await openTab()
  const [father, mother] = tab.family.tabs.value
  const worn = (wearingDays: number, activeDays: number) => ({ ...tab.card.value!, wearingDays, activeDays })
  openMetric(father)
  openMetric(mother, 'uric')
  openMetric(mother, 'step')
  openRanking({ a: '5%' })
  openDiseaseWarning(mother, worn(30, 15))
  openDiseaseWarning(father, worn(29, 15))
  openDiseaseWarning(mother, worn(30, 14))

  expect(host.navigations.map(navigation => navigation.replace('navigateTo ', ''))).toEqual([
    `/package-health/pages/health-monitor/index?userId=${FATHER}&tabType=hr&sex=1`,
    `/package-health/pages/health-monitor/index?userId=${MOTHER}&tabType=uric&sex=2`,
    `/health/pages/step-rank/index?userId=${MOTHER}`,
    `/info/pages/rankingList/rankingList?ruleInfo=${encodeURIComponent('{"a":"5%"}')}`,
    `/setting/pages/diseaseWarning/diseaseWarning?userId=${MOTHER}`,
  ])
  expect(toastTexts()).toEqual([expect.stringContaining('佩戴30天且活跃佩戴15天'), '您关联的用户正处于7天建模中……'])
})
