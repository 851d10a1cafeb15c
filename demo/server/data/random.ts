type Key = (string | number)[]

const SEED = 0x6B657374

/** Spreads every bit of a 32-bit number over all the others, so that neighbouring keys give unrelated draws. */
function scramble(bits: number) {
  bits = Math.imul(bits ^ bits >>> 16, 0x7FEB352D)
  bits = Math.imul(bits ^ bits >>> 15, 0x846CA68B)
  return (bits ^ bits >>> 16) >>> 0
}

/**
 * The demo's one source of chance. The same key always gives the same draws, whatever was drawn before,
 * so name all that they belong to: `randomFor(person.id, 'night', day)`.
 */
export function randomFor(...key: Key) {
  let state = SEED
  for (const character of key.join('/'))
    state = Math.imul(state, 65599) + character.charCodeAt(0) | 0
  state = scramble(state)

  const next = () => scramble(state += 0x9E3779B9) / 2 ** 32
  return {
    /** A whole number, both ends included. */
    between: (min: number, max: number) => min + Math.floor(next() * (max - min + 1)),
    /** At most `spread` away from `middle`, and mostly close to it. */
    around: (middle: number, spread: number) => middle + (next() - next()) * spread,
    chance: (probability: number) => next() < probability,
    pick: <Item>(items: readonly Item[]) => items[Math.floor(next() * items.length)],
  }
}

/** A smooth curve between -1 and 1 that takes a new direction once in every `period`. */
export function drift(period: number, ...key: Key) {
  let [step, from, to] = [Number.NaN, 0, 0]
  return (time: number) => {
    const reached = Math.floor(time / period)
    if (reached !== step) {
      step = reached;
      [from, to] = [step, step + 1].map(turn => randomFor(...key, period, turn).around(0, 1))
    }
    return from + (to - from) * (1 - Math.cos(Math.PI * (time / period - step))) / 2
  }
}
