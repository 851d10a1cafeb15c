import type { Spot } from './svg'
import type { Tone } from './tones'
import { circle, line, shape, tag, WHITE } from './svg'

export function sparkle([x, y, size]: Spot, fill = WHITE) {
  const r = size / 2
  return shape(`M${x} ${y - r}q0 ${r} ${r} ${r}q${-r} 0 ${-r} ${r}q0 ${-r} ${-r} ${-r}q${r} 0 ${r} ${-r}`, fill)
}

export function cloud([x, y, size]: Spot, opacity = 0.85) {
  return tag('g', { transform: `translate(${x} ${y}) scale(${size / 100})` }, shape('M-36 18a14 14 0 0 1 0-28h4a23 23 0 0 1 44-4a15 15 0 0 1 21 8h5a12 12 0 0 1 0 24z', WHITE, opacity))
}

/** A twig with five leaves that grows from the given point. */
export function sprig([x, y, size]: Spot, fill: string, lean = 0) {
  const leaf = (height: number, angle: number) => tag('path', { d: 'M0 0C-13-10-11-27 0-38C11-27 13-10 0 0', fill, transform: `translate(0 ${-height}) rotate(${angle})` })
  const leaves = [leaf(62, 0), leaf(42, 52), leaf(42, -52), leaf(16, 60), leaf(16, -60)]
  return tag('g', { transform: `translate(${x} ${y}) rotate(${lean}) scale(${size / 100})` }, line('M0 0V-64', fill, 3), ...leaves)
}

/** The shadow under something that stands at the given point. */
export function shadow([cx, cy, size]: Spot, tone: Tone) {
  return tag('ellipse', { cx, cy, rx: size / 2, ry: size / 16, fill: tone.deep, opacity: 0.1 })
}

/** A pale disc with a ring around it, which sets a motif off from any ground. */
export function halo([x, y, size]: Spot) {
  return circle(x, y, size * 0.62, WHITE, 0.35) + circle(x, y, size / 2, WHITE, 0.8)
}

/** Two rows of hills from `top` down to the picture's lower edge. */
export function hills(width: number, height: number, top: number, tone: Tone) {
  const point = (across: number, down: number) => `${width * across} ${top + (height - top) * down}`
  const foot = `V${height}H0z`
  return shape(`M${point(0, 0.15)}C${point(0.25, -0.25)} ${point(0.55, 0.65)} ${point(1, 0.1)}${foot}`, tone.main, 0.16)
    + shape(`M${point(0, 0.6)}C${point(0.35, 0.25)} ${point(0.7, 0.3)} ${point(1, 0.55)}${foot}`, tone.main, 0.2)
}
