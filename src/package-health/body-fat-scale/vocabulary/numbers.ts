/** Halves go up, also where the binary fraction lies a hair below one: 65.05 is 65.1. */
export function roundTo(value: number, decimals: number) {
  const shifted = Number((value * 10 ** decimals).toFixed(6))
  return Math.round(shifted) / 10 ** decimals
}
