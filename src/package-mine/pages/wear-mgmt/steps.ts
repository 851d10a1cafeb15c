/** The numbers that a wheel offers: from the first to the last, both included. */
export const steps = (first: number, last: number, step = 1) => Array.from({ length: Math.floor((last - first) / step) + 1 }, (_, index) => first + index * step)
