import { countPipes } from '../terms'

/** Mends one kind of damage, and leaves any other text as it is. */
export type Rule = (text?: string | null) => string

/** Replaces every match, in one pass. */
export function replacing(pattern: RegExp, replacement: string | ((match: string, ...groups: string[]) => string)): Rule {
  const everywhere = new RegExp(pattern.source, `${pattern.flags}g`)
  return text => (text ?? '').replace(everywhere, replacement as string)
}

// These keep the pattern's first group and drop the rest of the match.
export const spaceAfter = (pattern: RegExp) => replacing(pattern, '$1 ')
export const newLineAfter = (pattern: RegExp) => replacing(pattern, '$1\n')
export const newParagraphAfter = (pattern: RegExp) => replacing(pattern, '$1\n\n')
export const newItemAfter = (pattern: RegExp) => replacing(pattern, '$1\n- ')
export const newListAfter = (pattern: RegExp) => replacing(pattern, '$1\n\n- ')

export function inOrder(...rules: ((text: string) => string)[]): Rule {
  return text => rules.reduce((mended, rule) => rule(mended), text ?? '')
}

/** No answer needs the default's many passes: it is there so that no text can freeze the page. */
export function untilStable(rule: (text: string) => string, maxPasses = 500): Rule {
  return (text) => {
    let current = text ?? ''
    for (let pass = 0; pass < maxPasses; pass++) {
      const next = rule(current)
      if (next === current)
        break
      current = next
    }
    return current
  }
}

/** Spares a text the search when it lacks what every match must hold. */
export function whereHolding(needed: string, rule: (text: string) => string): Rule {
  return text => text?.includes(needed) ? rule(text) : text ?? ''
}

export function perLine(mend: (line: string, at: number, lines: string[]) => string): Rule {
  return text => (text ?? '').split('\n').map(mend).join('\n')
}

export function perLineWithPipes(least: number, mend: (line: string) => string): Rule {
  return whereHolding('|', perLine(line => countPipes(line) >= least ? mend(line) : line))
}

export function perLineOutsideTables(mend: (line: string) => string): Rule {
  return perLine(line => !line || countPipes(line) >= 2 ? line : mend(line))
}

/** Wherever `join` makes one line of the `count` lines that begin at `at`, that line takes their place. */
export function joiningLines(count: number, join: (lines: string[], at: number) => string | undefined): Rule {
  return (text) => {
    const lines = (text ?? '').split('\n')
    const written: string[] = []
    for (let at = 0; at < lines.length;) {
      const joined = at + count <= lines.length ? join(lines, at) : undefined
      written.push(joined ?? lines[at])
      at += joined === undefined ? 1 : count
    }
    return written.join('\n')
  }
}
