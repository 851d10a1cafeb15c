import type { Spot } from './svg'
import { createRequire } from 'node:module'
import { colors } from '@/theme'
import { ownIcons } from './ownIcons'
import { tag } from './svg'

interface IconSet {
  width: number
  icons: Record<string, { body: string, width?: number } | undefined>
  aliases?: Record<string, { parent: string } | undefined>
}

// The sets weigh many megabytes, so each is read when its first icon is drawn.
const require = createRequire(import.meta.url)

function find(name: string) {
  const own = Object.hasOwn(ownIcons, name) && ownIcons[name]
  if (own)
    return { body: own, side: 32 }
  const [id, setName = 'fluent-emoji-flat'] = name.split(':').reverse()
  if (!['fluent-emoji-flat', 'healthicons', 'tabler'].includes(setName))
    return undefined
  const set: IconSet = require(`@iconify-json/${setName}/icons.json`)
  const found = set.icons[set.aliases?.[id]?.parent ?? id]
  return found?.body ? { body: found.body, side: found.width ?? set.width } : undefined
}

export function hasIcon(name: string) {
  return !!find(name)
}

/** 'red-heart' is a coloured emoji, 'body-scale' our own drawing; 'tabler:x' and 'healthicons:liver' are drawn in `color`. */
export function icon(name: string, [x, y, size]: Spot, color = colors.accent.deep) {
  const found = find(name)
  if (!found)
    throw new Error(`There is no icon named ${name}`)
  return tag('g', { color, transform: `translate(${x - size / 2} ${y - size / 2}) scale(${size / found.side})` }, found.body)
}
