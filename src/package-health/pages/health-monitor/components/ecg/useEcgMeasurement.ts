/*
 * Takes one ECG measurement from the start button to a saved record. The phase steers everything:
 * it goes from idle to measuring, then to saving on success or back to idle on a failure or stop.
 * Watch events count only while measuring, so the first ending decides and later ones are dropped.
 * Success exports the collected wave as a picture, saves the record, opens the report and puts the
 * picture in the album.
 */
import type { EcgCanvasControls } from './useEcgCanvas'
import type { EcgError, EcgProgress, EcgResult, EcgWaveform } from '@/bluetooth/driver/ecg'
import type { Modal } from '@/hooks/useModalPromise'
import { ref, shallowRef, watch } from 'vue'
import { createEcgError } from '@/bluetooth/driver/ecg'
import { withTimeString } from '@/domain/vitals/ecg'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useWatchStatusStore } from '@/store/modules/watchStatus'
import { watchTopPage } from '@/utils/functions/pages'
import { openPage } from '@/utils/route'
import { toast } from '@/utils/toast'
import { saveEcgPicture, saveEcgRecord } from './keepEcg'
import { describeMeasurement } from './measurement'
import { DEFAULT_SAMPLE_RATE } from './scaling'
import { beginEcgRun, endEcgRun, stopEcgRun } from './session'

/** A measurement that the watch ends before this percentage has failed. */
const COMPLETE_FROM = 90

export const RETRY_QUESTION = {
  title: '温馨提示',
  content: '手表心电连接已断开，本次心电测量未能完成。\n重新测量时，请保持手指贴合电极。',
  cancelText: '我知道了',
  confirmText: '重新测量',
}

/**
 * A new object each time, because addWave pushes into samples; a shared one would carry old
 * samples into the next measurement.
 */
const emptyWave = (): EcgWaveform => ({ deviceType: '', samples: [], sampleRate: DEFAULT_SAMPLE_RATE })

export function useEcgMeasurement() {
  const status = useWatchStatusStore()
  const canvas = shallowRef<EcgCanvasControls>()
  const popup = shallowRef<Modal>()
  const phase = ref<'idle' | 'measuring' | 'saving' | 'closed'>('idle')
  const isStartPopupVisible = ref(false)
  const heartRate = ref<number>()
  const progress = ref(0)
  let wave = emptyWave()

  function resetView(next: 'idle' | 'measuring') {
    phase.value = next
    heartRate.value = undefined
    progress.value = 0
    wave = emptyWave()
    canvas.value?.resetCanvas()
  }

  function isWatchFree() {
    if (status.isReporting)
      toast('正在上报数据，请稍后再试')
    return !status.isReporting
  }

  function whileMeasuring<Event>(handle: (event: Event) => unknown) {
    // The phase is read when the event arrives, not when the handler is wrapped. A result followed
    // by an end is thus saved once, as succeed() has already set "saving".
    return (event?: Event) => void (phase.value === 'measuring' && handle(event!))
  }

  async function start() {
    isStartPopupVisible.value = false
    if (phase.value !== 'idle' || !isWatchFree())
      return
    // Leaves idle before the first await, so a second call to start() stops at the check above.
    resetView('measuring')
    try {
      await beginEcgRun({
        onProgress: whileMeasuring(showProgress),
        onWaveform: whileMeasuring(addWave),
        onResult: whileMeasuring(succeed),
        onEnd: whileMeasuring(() => progress.value < COMPLETE_FROM ? fail() : succeed()),
        onError: whileMeasuring(fail),
      })
    }
    catch (error) {
      console.error('开启心电失败', error)
      resetView('idle')
      toast('心电功能未就绪，请稍后再试')
      await endEcgRun()
    }
  }

  function showHeartRate(bpm?: number) {
    // A missing rate or 0 keeps the last real one on the screen.
    if (Number(bpm) > 0)
      heartRate.value = bpm
  }

  function showProgress(event: EcgProgress) {
    showHeartRate(event.bpm)
    // At 40, an event with 35 leaves 40 and one with 160 gives 100. Missing progress counts as 0
    // and changes nothing.
    progress.value = Math.min(100, Math.max(progress.value, event.progress || 0))
  }

  function addWave(chunk: EcgWaveform) {
    wave.deviceType = chunk.deviceType
    wave.sampleRate = chunk.sampleRate
    // The whole wave is collected for the export; the canvas gets just the new chunk.
    wave.samples.push(...chunk.samples)
    canvas.value?.renderWave(chunk)
  }

  async function fail({ code, message }: EcgError = createEcgError('ECG_MEASURE_FAILED')) {
    // The view is idle before the question is asked, since start() would otherwise refuse the
    // retry.
    resetView('idle')
    void endEcgRun()
    if (code !== 'ECG_MEASURE_FAILED' && code !== 'ECG_WEAR_FAILED')
      toast(message || '测量失败，请重新测量')
    else if (await popup.value?.showModal(RETRY_QUESTION))
      await start()
  }

  /** The wave and the numbers stay on the screen. */
  async function succeed(result?: EcgResult) {
    phase.value = 'saving'
    canvas.value?.stopCanvasRendering()
    showHeartRate(result?.heartRate)
    void endEcgRun()
    toast('测量成功')
    await keep(result)
    // The owner may have gone while keep() was waiting; "closed" must then stay.
    if (phase.value === 'saving')
      phase.value = 'idle'
  }

  async function keep(result?: EcgResult) {
    if (!wave.samples.length)
      return toast('无心电数据')
    // Noted before the slow export and upload, so that the report does not open over another page
    // the user has moved to meanwhile.
    const page = watchTopPage()
    const picture = await canvas.value?.captureExportImage(wave).catch(error => console.error('生成心电图失败', error))
    if (!picture)
      return toast('生成图片失败')
    const record = await saveEcgRecord(picture, describeMeasurement(heartRate.value, result))
    if (record && phase.value !== 'closed' && page.isStillThere())
      openPage('/program/pages/historicalEcgReport/historicalEcgReport', { data: withTimeString(record) })
    // Reached even when saving the record failed, so the user still has the picture.
    await saveEcgPicture(picture)
  }

  function pressMainButton() {
    if (phase.value === 'measuring') {
      // Idle comes first, so that whatever the watch sends while stopping is ignored.
      resetView('idle')
      void stopEcgRun()
    }
    else if (phase.value === 'idle') {
      isStartPopupVisible.value = isWatchFree()
    }
  }

  // The drivers call no handler when the link drops.
  watch(() => status.isConnected, whileMeasuring(isConnected => isConnected || fail()), { flush: 'sync' })

  // A run that is already saving has released the watch in succeed(). Its saving goes on after the
  // close, but "closed" keeps the report from opening.
  onOwnerEnd(() => {
    if (phase.value === 'measuring')
      void endEcgRun()
    phase.value = 'closed'
  })

  return { canvas, popup, phase, heartRate, progress, isStartPopupVisible, pressMainButton, start }
}
