import type { Pen } from '@/hooks/useMeasuredCanvas'
import { getCurrentInstance, shallowRef } from 'vue'
import { useMeasuredCanvas } from '@/hooks/useMeasuredCanvas'
import { exportCanvas } from '@/utils/canvasPicture'
import { toast } from '@/utils/toast'
import { sleep } from '@/utils/tools/timing'
import { pictureFile } from '#phone/pictureFile'

interface Point { x: number, y: number }
/** Of a finger or, in a browser, of a mouse. */
interface Pointing { touches?: ArrayLike<Partial<Point>>, offsetX?: number, offsetY?: number }

const PEN_WIDTH = 4
const HINT_SIZE = 32
/** Light, since it stays in the picture under what is written. */
const HINT_COLOR = '#C2CCD0'
/** The pause after the first vain look at the canvas. Each further one is longer by as much. */
const PATIENCE_MS = 80
const LOOKS = 4

function pointOf({ touches, offsetX, offsetY }: Pointing): Point {
  const { x = 0, y = 0 } = touches?.[0] ?? { x: offsetX, y: offsetY }
  return { x, y }
}

function write(pen: Pen, points: Point[]) {
  pen.strokeStyle = '#000'
  pen.lineWidth = PEN_WIDTH
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  pen.beginPath()
  points.forEach(({ x, y }, index) => index ? pen.lineTo(x, y) : pen.moveTo(x, y))
  pen.stroke()
}

export function useSignaturePad({ hint, emptyText }: { hint: string, emptyText: string }) {
  const component = getCurrentInstance()!.proxy!
  /** Replaced when the pad is cleared. What is written meanwhile is only added, and painted over the rest. */
  const strokes = shallowRef<Point[][]>([])
  let isWriting = false

  const { canvasId, canvas, redraw, paintOver } = useMeasuredCanvas((pen, { width, height }) => {
    pen.fillStyle = '#fff'
    pen.fillRect(0, 0, width, height)
    pen.fillStyle = HINT_COLOR
    pen.font = `${HINT_SIZE}px sans-serif`
    pen.textAlign = 'center'
    pen.fillText(hint, width / 2, height / 2 + HINT_SIZE / 3)
    strokes.value.forEach(points => write(pen, points))
  })

  function press(event: Pointing) {
    isWriting = true
    strokes.value.push([pointOf(event)])
  }

  function follow(event: Pointing) {
    if (!isWriting)
      return
    const [stroke] = strokes.value.slice(-1)
    const { x, y } = pointOf(event)
    const [last] = stroke.slice(-1)
    if (x === last.x && y === last.y)
      return
    stroke.push({ x, y })
    paintOver(pen => write(pen, [last, { x, y }]))
  }

  const lift = () => void (isWriting = false)

  function clear() {
    isWriting = false
    strokes.value = []
  }

  /** Where the page is slow, a pad that has just been opened has no size yet. */
  async function isReady() {
    for (let look = 1; look <= LOOKS && !canvas.value; look++) {
      redraw()
      await sleep(PATIENCE_MS * look)
    }
    return !!canvas.value
  }

  /** The picture's path. Nothing, and a word to the user, when there is none to be had. */
  async function save() {
    if (!await isReady())
      return void toast('签名组件加载中，请稍后重试')
    // A touch alone leaves a dot at most.
    if (!strokes.value.some(({ length }) => length > 1))
      return void toast(emptyText)
    const { node } = canvas.value!
    try {
      return await pictureFile(await exportCanvas(canvasId, component, node && { canvas: node, width: node.width, height: node.height, destWidth: node.width, destHeight: node.height }))
    }
    catch (failure) {
      console.error('签名图片获取失败', failure)
      toast('签名图片获取失败')
    }
  }

  return { canvasId, press, follow, lift, clear, save }
}
