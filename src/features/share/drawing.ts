type Context = UniApp.CanvasContext

const SMALLEST_FONT = 12

/** 750 rpx are the width of the screen. */
export const rpxTopx = (length: number) => uni.upx2px(length)

/** Only outlines it: the caller fills or clips. */
export function drawRoundRect(context: Pick<Context, 'beginPath' | 'moveTo' | 'lineTo' | 'quadraticCurveTo' | 'closePath'>, x: number, y: number, width: number, height: number, radius: number) {
  const [right, bottom] = [x + width, y + height]
  context.beginPath()
  context.moveTo(x + radius, y)
  context.lineTo(right - radius, y)
  context.quadraticCurveTo(right, y, right, y + radius)
  context.lineTo(right, bottom - radius)
  context.quadraticCurveTo(right, bottom, right - radius, bottom)
  context.lineTo(x + radius, bottom)
  context.quadraticCurveTo(x, bottom, x, bottom - radius)
  context.lineTo(x, y + radius)
  context.quadraticCurveTo(x, y, x + radius, y)
  context.closePath()
}

export const widthOf = (context: Context, text: string) => context.measureText(text).width ?? 0

/** As much of the text as fits with "..." behind it. */
export function withEllipsis(context: Context, text: string, maxWidth: number) {
  const characters = [...text]
  while (characters.length && widthOf(context, `${characters.join('')}...`) > maxWidth)
    characters.pop()
  return `${characters.join('')}...`
}

/** No line begins with one of the first, or ends with one of the second. */
const CLOSING = '，。、；：！？）》」』】”’…%!?,.;:)'
const OPENING = '（《「『【“‘('

/** A character that is too wide by itself gets its own line. */
export function breakIntoLines(context: Context, text: string, maxWidth: number) {
  const lines: string[] = []
  for (let rest = [...text]; rest.length;) {
    // Halving, since every measuring takes its time: on the web it makes a new canvas.
    let fitting = 1
    let tooMany = rest.length + 1
    while (tooMany - fitting > 1) {
      const middle = Math.floor((fitting + tooMany) / 2)
      if (widthOf(context, rest.slice(0, middle).join('')) <= maxWidth)
        fitting = middle
      else
        tooMany = middle
    }
    let end = fitting
    while (end && end < rest.length && (CLOSING.includes(rest[end]) || OPENING.includes(rest[end - 1])))
      end--
    lines.push(rest.slice(0, end || fitting).join(''))
    rest = rest.slice(end || fitting)
  }
  return lines
}

/** Wraps the text, in a smaller font if need be. Sizes are pixels. Returns the height at which the last full line ends. */
export function drawAdaptiveText(
  context: Context,
  text: string,
  x: number,
  y: number,
  maxWidth: number,
  { lineHeight = 36, maxLines = 3, fontSize = 32, color = '#333', weight = 'normal' } = {},
) {
  function linesAt(size: number) {
    context.font = `${weight} ${size}px sans-serif`
    return breakIntoLines(context, text, maxWidth)
  }

  context.setFillStyle(color)
  context.setTextBaseline('top')
  let size = fontSize
  let lines = linesAt(size)
  while (lines.length > maxLines && size - 2 >= SMALLEST_FONT)
    lines = linesAt(size -= 2)

  const step = lineHeight > size ? lineHeight : size * 1.2
  const fullLines = lines.slice(0, maxLines)
  fullLines.forEach((line, index) => context.fillText(line, x, y + index * step))
  const end = y + fullLines.length * step
  if (lines.length > maxLines)
    context.fillText(withEllipsis(context, lines[maxLines], maxWidth), x, end)
  return end
}
