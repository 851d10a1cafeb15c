/**
 * P, Q, R, S and T: seconds into the beat, width and height. Q, R and S stand wider apart than in life,
 * because the app's shaping leaves out whatever comes in the six samples after a peak.
 */
const WAVES = [[0.1, 0.025, 0.1], [0.19, 0.01, -0.1], [0.25, 0.018, 1], [0.31, 0.014, -0.22], [0.46, 0.045, 0.17]]

/** The ECG of a regular heart. The peak of a beat is 1. */
export function heartbeatAt(second: number, heartRate: number) {
  const intoBeat = second % (60 / heartRate)
  return WAVES.reduce((sum, [at, width, height]) => sum + height * Math.exp(-(((intoBeat - at) / width) ** 2)), 0)
}
