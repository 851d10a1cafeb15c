// Nothing is laid out or painted here: every element has the same box, and a canvas takes any stroke.
import type { GeneralComponent } from 'glass-easel'
import type { Schedule } from './Schedule'

const FRAME_MS = 16
const BOX = { width: 375, height: 220, top: 0, left: 0, right: 375, bottom: 220, scrollTop: 0, scrollLeft: 0 }

/** Has every method, and each does nothing but hand back `result`. */
export function inert(result?: unknown) {
  return new Proxy<Record<string | symbol, unknown>>({}, {
    // Neither a promise nor one of Vue's own objects.
    get: (set, key) => set[key] ?? (typeof key === 'symbol' || /^(?:then|toJSON|__.*)$/.test(key) ? undefined : () => result),
  })
}

export function createCanvas(schedule: Schedule) {
  const pen = inert({ width: 10, addColorStop() {} })
  return {
    getContext: () => pen,
    createImage: () => ({}),
    requestAnimationFrame: (next: () => void) => schedule.setTimeout(next, FRAME_MS),
    cancelAnimationFrame: schedule.clear,
  }
}

/** It finds what the template of `owner` really holds, so a wrong selector or a missing `in` finds nothing. */
export function createSelectorQuery(schedule: Schedule, owner: GeneralComponent) {
  const questions: (() => unknown)[] = []
  const measured = () => ({ ...BOX, node: createCanvas(schedule), context: inert() })
  const find = (selector: string) => owner.getShadowRoot()!.querySelectorAll(selector).map(measured)

  const query = {
    in(scope: { _$: GeneralComponent }) {
      owner = scope._$
      return query
    },
    select: (selector: string) => selection(() => find(selector)[0] ?? null),
    selectAll: (selector: string) => selection(() => find(selector)),
    selectViewport: () => selection(measured),
    exec: (done?: (answers: unknown[]) => void) => void schedule.setTimeout(() => {
      const answers = questions.map(question => question())
      done?.(answers)
    }),
  }

  function selection(answer: () => unknown) {
    function ask(...args: unknown[]): unknown {
      questions.push(() => {
        const found = answer()
        args.find(arg => typeof arg === 'function')?.(found)
        return found
      })
      return query
    }
    return { fields: ask, boundingClientRect: ask, scrollOffset: ask, node: ask, context: ask }
  }

  return query
}
