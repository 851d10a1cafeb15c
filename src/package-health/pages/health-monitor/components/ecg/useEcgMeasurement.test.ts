/*
 * Runs useEcgMeasurement together with the real canvas controls, first against a simulated watch
 * and then with handlers that the test calls itself. The first group covers whole runs: saving,
 * retrying, stopping, leaving and losing the link. The second stubs the runtime's ECG calls, so
 * that progress, waves and endings arrive with exact values. Outcomes are read from the view, the
 * simulated server, the album, the toasts and the navigations.
 */
import type { EcgSessionHandlers } from '@/bluetooth/driver/ecg'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createEcgError } from '@/bluetooth/driver/ecg'
import { loadWatchRuntime } from '@/bluetooth/runtime'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { dropNow } from '~demo/devices/switches'
import { deviceOf } from '~demo/devices/watches'
import { setX3Modes } from '~demo/devices/x3'
import { savedMedia } from '~demo/phone/album'
import { setPermission } from '~demo/phone/permissions'
import { MOTHER, personById } from '~demo/server/data/people'
import { ecgsOf } from '~demo/server/vitals/ecg'
import { envelope, host, toastTexts } from '~tests/unit/host'
import { mountPage } from '~tests/unit/page'
import { connectAndReport, runFor, runUntil, startWithWatch } from '~tests/unit/watches'
import { useEcgCanvas } from './useEcgCanvas'
import { useEcgMeasurement } from './useEcgMeasurement'

beforeEach(() => {
  // A chain that returns itself; exec hands a box of 320 by 200 to the callback given to fields,
  // so the canvas can be measured without a real page.
  const query = { in: () => query, select: () => query, fields: (_: unknown, answer: (box: object) => void) => ({ exec: () => answer({ width: 320, height: 200 }) }) }
  Object.assign(uni, { createSelectorQuery: () => query })
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

function openView() {
  // The retry question is declined unless a test says otherwise; accepting by default would start
  // a new measurement after each failure.
  const showModal = vi.fn(async () => false)
  const { state: view, unload } = mountPage(() => {
    const view = useEcgMeasurement()
    // The measurement reaches the canvas and the dialog only through these two refs, so they are
    // filled before anything starts.
    view.canvas.value = useEcgCanvas().controls
    view.popup.value = { showModal }
    return view
  })
  return { view, showModal, unload }
}

async function wearAndOpen(model = 'X3') {
  const watch = startWithWatch(model, MOTHER)
  await connectAndReport()
  // Reads the simulated device itself, so a test can tell a watch that really stopped from a view
  // that merely went idle.
  return { ...openView(), isWatchMeasuring: () => (deviceOf(watch) as unknown as { isMeasuringEcg: boolean }).isMeasuringEcg }
}

/**
 * Counts only records whose file address contains "uploaded", which keeps other ECGs of the same
 * person out of the comparison.
 */
const newEcgs = () => ecgsOf(personById(MOTHER)).filter(({ fileUrl }) => fileUrl?.includes('uploaded'))

describe('with a watch', () => {
  it.each([['X3', null], ['X5', expect.any(Number)]])('records on the %s, saves record and picture, and opens the new report', async (model, hrvData) => {
    const { view } = await wearAndOpen(model)
    void view.start()
    // Keeping the picture in the album is the last step of a successful run, so the record and the
    // navigation are there by then.
    await runUntil(() => savedMedia().length, 120_000)

    expect(newEcgs()).toMatchObject([{ hrData: view.heartRate.value, hrvData, fileUrl: expect.stringMatching(/uploaded.*png$/) }])
    const [path, data] = host.navigations.at(-1)!.split('?data=')
    expect(path).toBe('navigateTo /program/pages/historicalEcgReport/historicalEcgReport')
    expect(JSON.parse(decodeURIComponent(data))).toMatchObject({ ...newEcgs()[0], timeString: expect.stringMatching(/^2026-05-12 15:\d\d$/) })
    expect(toastTexts()).toEqual(['测量成功'])
    // Success leaves the progress at 100; only a new start, a stop or a failure resets it.
    expect([view.phase.value, view.progress.value, useWatchStatusStore().isEcgCollecting]).toEqual(['idle', 100, false])
  })

  it('measures again at once when the user asks for it after a failure', async () => {
    const { view, showModal, isWatchMeasuring } = await wearAndOpen()
    setX3Modes({ failsEcg: true })
    // Only the first question is answered with yes. A second failure would get the default no and
    // end the run.
    showModal.mockResolvedValueOnce(true)
    void view.start()
    await runUntil(() => showModal.mock.calls.length)
    await runFor(2000)
    // A retry goes straight into start(), without the start popup.
    expect([view.phase.value, view.isStartPopupVisible.value, isWatchMeasuring()]).toEqual(['measuring', false, true])
  })

  it('fails when the link drops', async () => {
    const { view, showModal } = await wearAndOpen()
    void view.start()
    // Waits for some progress first, since otherwise the reset to 0 below would prove nothing.
    await runUntil(() => view.progress.value)
    dropNow()
    await runFor(100)
    // The watcher on isConnected calls fail() without an error, which counts as a failed
    // measurement and so asks about a retry.
    expect(showModal).toHaveBeenCalledOnce()
    expect([view.phase.value, view.progress.value, view.heartRate.value]).toEqual(['idle', 0, undefined])
  })

  // With a delay of 0 the stop or the unload comes while start() is still waiting for the watch;
  // 10 and 3000 ms hit later moments of the run.
  it.each([['stop', 0], ['stop', 10], ['stop', 3000], ['leave', 0], ['leave', 10], ['leave', 3000]])('lets go of the watch on a %s %d ms after the start', async (way, delay) => {
    const { view, unload, isWatchMeasuring } = await wearAndOpen()
    void view.start()
    if (delay)
      await runFor(delay)
    way === 'stop' ? view.pressMainButton() : unload()
    await runFor(5000)
    // A deliberate end is silent: the phase is no longer "measuring", so late events cause neither
    // toast nor record.
    expect([isWatchMeasuring(), useWatchStatusStore().isEcgCollecting, toastTexts(), newEcgs()]).toEqual([false, false, [], []])
  })

  it('does not let the clean-up of a closed view end the next one\'s measurement', async () => {
    const first = await wearAndOpen()
    void first.view.start()
    await runFor(10)
    // Unloading starts the clean-up without waiting for it, and the next view starts in the same
    // turn, so the two overlap.
    first.unload()
    const { view } = openView()
    void view.start()
    await runFor(5000)
    // Both views share one watch, so this tells of the second view's measurement.
    expect(first.isWatchMeasuring()).toBe(true)
    expect(view.progress.value).toBeGreaterThan(0)
  })

  it('does not start during a report, or without a link', async () => {
    // No connectAndReport here: the watch is known but not linked.
    startWithWatch('X3', MOTHER)
    const { view } = openView()
    useWatchStatusStore().isReporting = true
    view.pressMainButton()
    expect([view.isStartPopupVisible.value, toastTexts()]).toEqual([false, ['正在上报数据，请稍后再试']])

    useWatchStatusStore().isReporting = false
    // The report no longer blocks, so this start gets as far as the session and fails there.
    await view.start()
    expect([view.phase.value, toastTexts().at(-1)]).toEqual(['idle', '心电功能未就绪，请稍后再试'])
  })
})

describe('with the watch played by hand', () => {
  async function measuring() {
    startWithWatch('X3', MOTHER)
    const runtime = await loadWatchRuntime()
    const subscribe = vi.spyOn(runtime, 'subscribeEcg').mockResolvedValue()
    vi.spyOn(runtime, 'startEcg').mockResolvedValue()
    const opened = openView()
    await opened.view.start()
    // The handlers that start() subscribed with. Calling them plays the watch, with no device
    // behind it.
    const watch = subscribe.mock.lastCall![0] as Required<EcgSessionHandlers>

    async function endAt(progress: number, samples = [0, 200, 600, 100]) {
      watch.onWaveform({ deviceType: 'X3', samples, sampleRate: 250 })
      watch.onProgress({ bpm: 70, progress })
      watch.onEnd()
      // The handlers return nothing to wait for, so saving and uploading get time to finish here.
      await runFor(2000)
    }
    return { ...opened, watch, endAt }
  }

  it('never lets the bar go back, and keeps the last heart rate', async () => {
    const { view, watch } = await measuring()
    // A rate of 0 keeps 72, progress 35 does not pull the bar back from 40, and 160 is cut to 100.
    const shown = [[72, 40], [0, 35], [75, 160]].map(([bpm, progress]) => {
      watch.onProgress({ bpm, progress })
      return [view.heartRate.value, view.progress.value]
    })
    expect(shown).toEqual([[72, 40], [72, 40], [75, 100]])
  })

  // The two sides of COMPLETE_FROM: 89 fails and asks, 90 succeeds and saves.
  it.each([[89, 1, 0], [90, 0, 1]])('answers an end at %d with %d questions and %d records', async (progress, questions, records) => {
    const { endAt, showModal } = await measuring()
    await endAt(progress)
    expect([showModal.mock.calls.length, newEcgs().length]).toEqual([questions, records])
  })

  it('only tells of a result that never came', async () => {
    const { watch, showModal } = await measuring()
    // Not one of the two codes that offer a retry. The toast comes before fail() first waits, so
    // the result can be checked at once.
    watch.onError(createEcgError('ECG_RESULT_TIMEOUT'))
    expect([toastTexts(), showModal.mock.calls]).toEqual([['未收到心电测量结果'], []])
  })

  it('saves nothing without a wave', async () => {
    await (await measuring()).endAt(100, [])
    expect([toastTexts(), newEcgs(), savedMedia()]).toEqual([['测量成功', '无心电数据'], [], []])
  })

  it.each([['UploadFileMultiple', '上传失败，请稍后重试'], ['saveEcgInfo', '上传失败']])('opens no older report and still keeps the picture when %s fails', async (path, message) => {
    const { view, endAt } = await measuring()
    // Only the matching request fails; undefined lets the others through to the simulated server.
    host.intercept = ({ url }) => url.includes(path) ? envelope({ code: 500 }) : undefined
    await endAt(100)
    expect([toastTexts().at(-1), host.navigations, savedMedia().length, view.phase.value]).toEqual([message, [], 1, 'idle'])
  })

  it('says how to allow the album', async () => {
    setPermission('album', 'denied')
    await (await measuring()).endAt(100)
    // The record is saved before the album is tried, so a denied permission costs only the local
    // picture.
    expect([toastTexts().at(-1), newEcgs().length]).toEqual(['请在设置中允许保存到相册', 1])
  })
})
