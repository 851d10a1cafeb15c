import type { Place, Point, Size } from '@/domain/safety/geography'

/** The piece of ground that the web's own map draws at once. Points are pixels from its north-western corner. */
export interface GroundSheet extends Size {
  zoom: number
  metresPerPixel: number
  pointOf: (place: Place) => Point
  placeAt: (point: Point) => Place
}

const CELL_PX = 64

/** The web build knows no streets: a grid shows how far the map is moved, and the scale bar how large things are. */
export function drawGround({ width, height, zoom, pointOf }: GroundSheet) {
  const cell = CELL_PX * 2 ** (zoom % 1)
  const corner = pointOf({ latitude: 0, longitude: 0 })
  const linesFrom = (origin: number, end: number) => Array.from({ length: Math.ceil(end / cell) }, (_, index) => ((origin % cell) + cell) % cell + index * cell)
  const lines = [...linesFrom(corner.x, width).map(x => `M${x} 0V${height}`), ...linesFrom(corner.y, height).map(y => `M0 ${y}H${width}`)]
  return `<path d="${lines.join('')}" stroke="#D5DFE2" fill="none"/>`
}
