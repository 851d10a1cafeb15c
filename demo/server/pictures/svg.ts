/** Attribute values are ours; whatever comes from a request goes through `text`, which escapes it. */
type Attributes = Record<string, string | number>

/** A point and the side of the square around it. */
export type Spot = [centreX: number, centreY: number, size: number]

export const WHITE = '#FFFFFF'

export function tag(name: string, attributes: Attributes, ...children: string[]) {
  const list = Object.entries(attributes).map(([key, value]) => ` ${key}="${value}"`).join('')
  return `<${name}${list}>${children.join('')}</${name}>`
}

/** A whole picture, which behaves like the bitmap it stands for: it has a size that a canvas can read, and it stretches. */
export function svg(width: number, height: number, ...shapes: string[]) {
  return tag('svg', { xmlns: 'http://www.w3.org/2000/svg', width, height, viewBox: `0 0 ${width} ${height}`, preserveAspectRatio: 'none' }, ...shapes)
}

export function circle(cx: number, cy: number, r: number, fill: string, opacity = 1) {
  return tag('circle', { cx, cy, r, fill, opacity })
}

export function box(x: number, y: number, width: number, height: number, rx: number, fill: string, opacity = 1) {
  return tag('rect', { x, y, width, height, rx, fill, opacity })
}

export function shape(d: string, fill: string, opacity = 1) {
  return tag('path', { d, fill, opacity })
}

export function line(d: string, stroke: string, width: number, more: Attributes = {}) {
  return tag('path', { d, stroke, 'fill': 'none', 'stroke-width': width, 'stroke-linecap': 'round', 'stroke-linejoin': 'round', ...more })
}

/** Fills the picture from one colour to another; `slant` 0 runs straight down, 1 from corner to corner. */
export function wash(from: string, to: string, slant = 1, corner = 0) {
  const id = `wash${from.slice(1)}${to.slice(1)}`
  const stops = [from, to].map((colour, offset) => tag('stop', { offset, 'stop-color': colour }))
  return tag('linearGradient', { id, x2: slant, y2: 1 }, ...stops) + tag('rect', { width: '100%', height: '100%', rx: corner, fill: `url(#${id})` })
}

export function text(words: string, x: number, y: number, size: number, fill: string, more: Attributes = {}) {
  const escaped = words.replace(/\p{Cc}/gu, ' ').replace(/[&<>"]/g, sign => `&#${sign.charCodeAt(0)};`)
  return tag('text', { x, y, fill, 'font-size': size, 'font-family': 'PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif', ...more }, escaped)
}

export const BOLD = { 'font-weight': 700 }
export const CENTRED = { 'text-anchor': 'middle' }
