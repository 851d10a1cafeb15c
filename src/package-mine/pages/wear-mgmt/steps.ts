/** The numbers that a wheel offers: from the first to the last, both included. */
export const steps = (first: number, last: number, step = 1) => Array.from({ length: Math.floor((last - first) / step) + 1 }, (_, index) => first + index * step)

/** The usual choices, and among them what the watch holds. */
export const choicesWith = (held: number, usual: number[]) => usual.includes(held) ? usual : [...usual, held].sort((a, b) => a - b)
