import type { PosterElement } from './posterElement'
import type { Size } from './posterSurface'
import type { CanvasScope } from '@/utils/canvasPicture'
import { nextTick, ref } from 'vue'
import { isMiniProgram } from '@/utils/tools/system'
import { withTimeout } from '@/utils/tools/timing'
import { canvasCreator } from './canvasCreator'
import { pageSize } from './posterSurface'

/** A picture that never answers must not keep the user waiting for ever. */
const LIMIT_MS = 20_000
let canvasCount = 0

export function usePosterCanvas(component: CanvasScope) {
  // Each drawing gets a canvas of its own: one that has met a broken picture draws nothing more.
  const canvases = ref<(Size & { id: string })[]>([])

  async function paint(poster: PosterElement, canvasId: string) {
    await nextTick()
    const creator = canvasCreator.create(poster, component, canvasId)
    await creator.render()
    return creator.toTempFile()
  }

  /** Resolves with the picture's path. */
  function draw(poster: PosterElement) {
    const id = `poster-canvas-${++canvasCount}`
    if (!isMiniProgram())
      canvases.value.push({ id, ...pageSize({ width: Number(poster.width), height: Number(poster.height) }) })
    return withTimeout(paint(poster, id), LIMIT_MS, () => new Error('绘制超时'))
      .finally(() => canvases.value = canvases.value.filter(canvas => canvas.id !== id))
  }

  return { canvases, draw }
}
