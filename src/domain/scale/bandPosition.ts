/**
 * Where a value stands on a bar of equally wide bands, in per cent of the bar. `ends` are the upper ends of all bands
 * but the last. That one has no end: a value goes on by a per cent for each unit above it.
 */
export function bandPosition(value: number, ends: number[]) {
  const position = ends.length === 1 ? 50 * value / ends[0] : positionAmong(ends, value)
  return Number.isFinite(position) ? Math.min(100, Math.max(0, position)) : 0
}

function positionAmong(ends: number[], value: number) {
  const width = Math.floor(100 / (ends.length + 1))
  const band = ends.findIndex(end => value <= end)
  if (band < 0)
    return width * ends.length + value - ends[ends.length - 1]
  const from = ends[band - 1] ?? 0
  return width * (band + (value - from) / (ends[band] - from))
}
