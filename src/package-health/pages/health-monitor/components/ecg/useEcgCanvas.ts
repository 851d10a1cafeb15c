/*
 * Draws an ECG while it arrives on a measured canvas, and renders a finished recording to a PNG on
 * a second, short-lived canvas. One LiveWave holds the live samples: a full draw fits it to the
 * canvas width, and it calls repaint itself for the part that changed. After teardown, waveforms
 * that still arrive are ignored.
 */
import type { EcgWaveform } from '@/bluetooth/driver/ecg'
import type { CanvasSize, Pen } from '@/hooks/useMeasuredCanvas'
import { getCurrentInstance, nextTick, ref, shallowRef } from 'vue'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { useMeasuredCanvas } from '@/hooks/useMeasuredCanvas'
import { drawPicture } from '@/utils/canvasPicture'
import { drawLiveWave, drawWholeRecord, exportSizeOf } from './drawing'
import { LiveWave } from './LiveWave'

export const EXPORT_CANVAS_ID = 'ecgExportCanvas'

export type EcgCanvasControls = ReturnType<typeof useEcgCanvas>['controls']

export function useEcgCanvas() {
  // An instance exists only while setup runs, so its proxy is taken now and kept for the export,
  // which comes much later.
  const component = getCurrentInstance()!.proxy!
  const isAlive = ref(true)
  /** The export canvas is large, and there only while it is needed. */
  const exportBox = shallowRef<CanvasSize>()
  const wave = new LiveWave(repaint)

  const { canvasId, redraw, paintOver } = useMeasuredCanvas((pen, size) => {
    wave.fit(size.width)
    drawLiveWave(pen, size, wave)
  })

  function repaint(from?: number, to?: number) {
    paintOver((pen, size) => drawLiveWave(pen, size, wave, from, to))
  }

  function renderWave(waveform: EcgWaveform) {
    if (isAlive.value)
      wave.add(waveform)
  }

  function resetCanvas() {
    wave.reset()
    repaint()
  }

  /** Resolves with the path of a temporary PNG file. */
  async function captureExportImage(waveform: EcgWaveform) {
    if (!waveform.samples.length)
      throw new Error('无心电采样数据')
    const { width, height } = exportSizeOf(waveform.samples.length)
    // A canvas has several dots for each pixel of its box. Thousands of pixels times three is more than a phone allows.
    const { pixelRatio } = uni.getWindowInfo()
    // With a pixel ratio of 3, a picture 3000 wide gets a box 1000 wide. Scaling the context by
    // 1/3 then lets drawWholeRecord work in picture pixels.
    const box = { width: width / pixelRatio, height: height / pixelRatio }
    exportBox.value = { width: Math.ceil(box.width), height: Math.ceil(box.height) }
    try {
      // Vue renders the export canvas at its new size on the next tick; there is nothing to draw
      // on before.
      await nextTick()
      return await drawPicture(EXPORT_CANVAS_ID, component, (context) => {
        context.scale(1 / pixelRatio, 1 / pixelRatio)
        drawWholeRecord(context as unknown as Pen, waveform)
      }, { ...box, destWidth: width, destHeight: height, fileType: 'png', quality: 1 })
    }
    finally {
      // Also reached when drawing throws, so the large canvas never outlives the attempt.
      exportBox.value = undefined
    }
  }

  function teardownCanvas() {
    isAlive.value = false
    wave.reset()
  }

  onOwnerEnd(teardownCanvas)

  const controls = { loadInitEcgGrid: redraw, renderWave, resetCanvas, stopCanvasRendering: () => wave.freeze(), captureExportImage, teardownCanvas }
  return { canvasId, isAlive, exportBox, controls }
}
