import { colors } from '@/theme'

/** One hue in four strengths: `soft` and `mid` for grounds, `main` for shapes, `deep` for text. */
export type Tone = Record<'soft' | 'mid' | 'main' | 'deep', string>

export function mix(from: string, to: string, share: number) {
  const channel = (colour: string, at: number) => Number.parseInt(colour.slice(at, at + 2), 16)
  return `#${[1, 3, 5].map(at => Math.round(channel(from, at) * (1 - share) + channel(to, at) * share).toString(16).padStart(2, '0')).join('')}`
}

function tone({ DEFAULT: main, soft, deep }: typeof colors.accent): Tone {
  return { soft, mid: mix(soft, main, 0.24), main, deep }
}

export const teal = tone(colors.accent)
export const green = tone(colors.good)
export const blue = tone(colors.low)
export const amber = tone(colors.caution)
export const coral = tone(colors.danger)
export const lilac = tone({ DEFAULT: '#8F8CEB', soft: '#F0EFFD', deep: '#5752B8' })
export const grey = tone({ DEFAULT: '#A9B6BC', soft: colors.ground, deep: colors.ink.soft })

/** One of the choices, always the same for the same name. */
export function pickFor<Choice>(name: string, choices: Choice[]) {
  const hash = [...name].reduce((sum, letter) => Math.imul(sum ^ letter.codePointAt(0)!, 16777619), 2166136261)
  return choices[(hash >>> 8) % choices.length]
}

export function toneFor(name: string) {
  return pickFor(name, [teal, green, blue, amber, coral, lilac])
}
