const resets: (() => void)[] = []

/** A list that the demo back end changes while it runs. Every start, and every test, begins with `seed` again. */
export function table<Row>(seed: () => Row[] = () => []): Row[] {
  const rows = seed()
  resets.push(() => {
    rows.length = 0
    seed().forEach(row => rows.push(row))
  })
  return rows
}

/** For state that is no list. */
export function onWorldReset(reset: () => void) {
  resets.push(reset)
}

export function resetWorld() {
  resets.forEach(reset => reset())
}

export function nextId(rows: { id: number }[]) {
  return Math.max(0, ...rows.map(row => row.id)) + 1
}
