import type { Ref } from 'vue'
import type { MapView, Place, Size } from '@/domain/safety/geography'
import { computed, shallowRef, watch } from 'vue'
import { metresPerPixel, minus, placeAt, worldPointOf } from '@/domain/safety/geography'
import { onOwnerEnd } from '@/hooks/onOwnerEnd'
import { drawGround } from '#phone/mapGround'

const REST_MS = 300

/**
 * The ground under the web's own map. It is drawn on a sheet that reaches one map's width beyond every edge, so that
 * a drag only moves it, and drawn anew when the map has come to rest or has left it.
 */
export function useGroundSheet(view: Ref<MapView>, size: Ref<Size>) {
  const sheet = shallowRef({ ...view.value, width: 0, height: 0, ground: '' })
  let rest: ReturnType<typeof setTimeout>

  /** How far a place lies from the middle of the sheet, in pixels of the view. */
  const fromMiddle = (place: Place) => minus(worldPointOf(place, view.value.zoom), worldPointOf(sheet.value, view.value.zoom))
  /** How much larger things have become since the sheet was drawn. */
  const growth = computed(() => 2 ** (view.value.zoom - sheet.value.zoom))

  function draw() {
    clearTimeout(rest)
    const { zoom } = view.value
    const [width, height] = [3 * size.value.width, 3 * size.value.height]
    const corner = minus(worldPointOf(view.value, zoom), { x: width / 2, y: height / 2 })
    const ground = drawGround({
      width,
      height,
      zoom,
      metresPerPixel: metresPerPixel(view.value),
      pointOf: place => minus(worldPointOf(place, zoom), corner),
      placeAt: ({ x, y }) => placeAt({ x: x + corner.x, y: y + corner.y }, zoom),
    })
    sheet.value = { ...view.value, width, height, ground: `<svg width="${width}" height="${height}">${ground}</svg>` }
  }

  function isUncovered() {
    const { x, y } = fromMiddle(view.value)
    const { width, height } = sheet.value
    return Math.abs(x) > (width * growth.value - size.value.width) / 2 || Math.abs(y) > (height * growth.value - size.value.height) / 2
  }

  watch(size, draw)
  watch(view, () => {
    if (isUncovered())
      return draw()
    clearTimeout(rest)
    rest = setTimeout(draw, REST_MS)
  })
  onOwnerEnd(() => clearTimeout(rest))

  return { sheet, growth, fromMiddle }
}
