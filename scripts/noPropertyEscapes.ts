import type { Plugin } from 'vite'

const MARKED = /\/node_modules\/marked\//
/** The library's two classes of characters as they stand in its source: the first in a string, the second in a pattern. */
const PLACES = [
  { written: String.raw`'\\p{P}\\p{S}'`, spelledOut: () => JSON.stringify(rangesOf(/[\p{P}\p{S}]/u)) },
  { written: String.raw`/[\p{L}\p{N}]/u`, spelledOut: () => `/[${rangesOf(/[\p{L}\p{N}]/u)}]/u` },
]

/** What goes between the brackets of a class that matches the same characters. */
function rangesOf(characters: RegExp) {
  const holds = (code: number) => code <= 0x10FFFF && characters.test(String.fromCodePoint(code))
  const escaped = (code: number) => `\\u{${code.toString(16)}}`
  let ranges = ''
  for (let code = 0; code <= 0x10FFFF; code++) {
    if (!holds(code))
      continue
    const first = code
    while (holds(code + 1))
      code++
    ranges += first === code ? escaped(code) : `${escaped(first)}-${escaped(code)}`
  }
  return ranges
}

/**
 * The script engine of the Android app knows no Unicode property escapes, and a single one keeps the whole app from loading.
 * `marked` has two classes of them. The phone builds get them as plain ranges, and fail if any other is left.
 */
export function noPropertyEscapes(): Plugin {
  return {
    name: 'kestova:no-property-escapes',
    apply: 'build',
    enforce: 'pre',
    transform(code, id) {
      if (!MARKED.test(id))
        return
      if (!PLACES.every(({ written }) => code.includes(written)))
        this.error('`marked` writes its patterns differently now: see which of them hold property escapes.')
      return PLACES.reduce((mended, { written, spelledOut }) => mended.replace(written, spelledOut), code)
    },
    generateBundle(_, bundle) {
      const file = Object.values(bundle).find(output => output.type === 'chunk' && /\\p\{[A-Z]/i.test(output.code.replace(/^\s*\/\/.*$/gm, '')))
      if (file)
        this.error(`${file.fileName} holds a Unicode property escape, which the Android app can't compile.`)
    },
  }
}
