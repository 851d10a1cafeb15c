import type { Ref } from 'vue'
import type { MapView, Place, Point } from '@/domain/safety/geography'
import { minus, placeAt, worldPointOf } from '@/domain/safety/geography'

const ZOOM = { min: 11, max: 18 }
/** A wheel turned by so much halves or doubles the size of things. */
const WHEEL_STEP = 300

/** Places that lie far apart may have been fitted from further away: then that is the limit. */
const withinLimits = (zoom: number, now: number) => Math.min(ZOOM.max, Math.max(Math.min(ZOOM.min, now), zoom))

/** What a finger, a mouse and the two buttons do to the web's own map. Points are pixels from its middle. */
export function useMapGestures(view: Ref<MapView>) {
  const fingers = new Map<number, Point>()
  /** The place between the fingers when the last of them came or went, and how far apart they were. */
  let grip = { place: { ...view.value } as Place, spread: 0, zoom: 0 }

  function reach() {
    const points = [...fingers.values()]
    const [one, other] = [points[0], points[points.length - 1]]
    return { middle: { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 }, spread: Math.hypot(one.x - other.x, one.y - other.y) }
  }

  function placeUnder({ x, y }: Point) {
    const middle = worldPointOf(view.value, view.value.zoom)
    return placeAt({ x: middle.x + x, y: middle.y + y }, view.value.zoom)
  }

  /** Moves the map so that the place lies at the point. */
  function putUnder(place: Place, point: Point, zoom: number) {
    view.value = { ...placeAt(minus(worldPointOf(place, zoom), point), zoom), zoom }
  }

  function hold() {
    if (!fingers.size)
      return
    const { middle, spread } = reach()
    grip = { place: placeUnder(middle), spread, zoom: view.value.zoom }
  }

  /** The map's middle on the screen. It is asked for once in a gesture, since the answer costs a layout. */
  let middleOnScreen: Point = { x: 0, y: 0 }
  const pointOf = ({ clientX, clientY }: MouseEvent) => minus({ x: clientX, y: clientY }, middleOnScreen)

  function findMiddle({ currentTarget }: Event) {
    const { left, top, width, height } = (currentTarget as Element).getBoundingClientRect()
    middleOnScreen = { x: left + width / 2, y: top + height / 2 }
  }

  function press(event: PointerEvent) {
    (event.currentTarget as Element).setPointerCapture(event.pointerId)
    findMiddle(event)
    fingers.set(event.pointerId, pointOf(event))
    hold()
  }

  function drag(event: PointerEvent) {
    if (!fingers.has(event.pointerId))
      return
    fingers.set(event.pointerId, pointOf(event))
    const { middle, spread } = reach()
    putUnder(grip.place, middle, withinLimits(grip.zoom + (grip.spread && Math.log2(spread / grip.spread)), grip.zoom))
  }

  function release(event: PointerEvent) {
    fingers.delete(event.pointerId)
    hold()
  }

  function turnWheel(event: WheelEvent) {
    event.preventDefault()
    findMiddle(event)
    const point = pointOf(event)
    putUnder(placeUnder(point), point, withinLimits(view.value.zoom - event.deltaY / WHEEL_STEP, view.value.zoom))
  }

  /** From one whole level to the next. */
  function zoomBy(levels: 1 | -1) {
    const { zoom } = view.value
    view.value = { ...view.value, zoom: withinLimits(levels > 0 ? Math.floor(zoom) + 1 : Math.ceil(zoom) - 1, zoom) }
  }

  /** Not in the template, where the framework hands on a copy of the event. */
  function listenOn(surface: HTMLElement) {
    surface.addEventListener('pointerdown', press)
    surface.addEventListener('pointermove', drag)
    surface.addEventListener('pointerup', release)
    surface.addEventListener('pointercancel', release)
    surface.addEventListener('wheel', turnWheel)
  }

  return { listenOn, zoomBy }
}
