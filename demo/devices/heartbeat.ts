/** P, Q, R, S and T: seconds into the beat, width and height. */
const WAVES = [[0.1, 0.03, 0.12], [0.21, 0.01, -0.12], [0.24, 0.012, 1], [0.27, 0.012, -0.22], [0.46, 0.05, 0.28]]

/** The ECG of a regular heart. The peak of a beat is 1. */
export function heartbeatAt(second: number, heartRate: number) {
  const intoBeat = second % (60 / heartRate)
  return WAVES.reduce((sum, [at, width, height]) => sum + height * Math.exp(-(((intoBeat - at) / width) ** 2)), 0)
}
