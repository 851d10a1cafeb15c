interface Position { latitude: number, longitude: number }

/** The ellipsoid of the Chinese maps. */
const AXIS = 6_378_245
const FLATNESS = 0.006_693_421_622_965_943

/** One part of the shift, in metres: it swells and ebbs with the place. */
const wave = (height: number, x: number) => height * Math.sin(x * Math.PI)

function northShift(x: number, y: number) {
  return -100 + 2 * x + 3 * y + 0.2 * y ** 2 + 0.1 * x * y + 0.2 * Math.sqrt(Math.abs(x))
    + (wave(20, 6 * x) + wave(20, 2 * x) + wave(20, y) + wave(40, y / 3) + wave(160, y / 12) + wave(320, y / 30)) * 2 / 3
}

function eastShift(x: number, y: number) {
  return 300 + x + 2 * y + 0.1 * x ** 2 + 0.1 * x * y + 0.1 * Math.sqrt(Math.abs(x))
    + (wave(20, 6 * x) + wave(20, 2 * x) + wave(20, x) + wave(40, x / 3) + wave(150, x / 12) + wave(300, x / 30)) * 2 / 3
}

/** A satellite's position (wgs84) on a Chinese map (gcj02), which lies up to 700 m beside it. Outside of China they are the same. */
export function positionOnMap({ latitude, longitude }: Position): Position {
  if (longitude < 72.004 || longitude > 137.8347 || latitude < 0.8293 || latitude > 55.8271)
    return { latitude, longitude }

  const [x, y] = [longitude - 105, latitude - 35]
  const angle = latitude * Math.PI / 180
  const bulge = 1 - FLATNESS * Math.sin(angle) ** 2
  const metresPerDegreeNorth = AXIS * (1 - FLATNESS) / bulge ** 1.5 * Math.PI / 180
  const metresPerDegreeEast = AXIS / Math.sqrt(bulge) * Math.cos(angle) * Math.PI / 180
  return { latitude: latitude + northShift(x, y) / metresPerDegreeNorth, longitude: longitude + eastShift(x, y) / metresPerDegreeEast }
}
