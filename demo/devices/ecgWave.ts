const SAMPLE_RATE = 250

/** P, Q, R, S and T: when each peaks after the start of a beat and how wide it is, in seconds, and its height. */
const DEFLECTIONS = [[0.1, 0.03, 0.12], [0.21, 0.008, -0.12], [0.24, 0.012, 1], [0.27, 0.01, -0.25], [0.46, 0.05, 0.28]]

/** `count` samples of a regular heart from the sample `first` on, 250 a second. The peak of a beat is 1. */
export function ecgWave(bpm: number, first: number, count: number) {
  return Array.from({ length: count }, (_, index) => {
    const intoBeat = (first + index) / SAMPLE_RATE % (60 / bpm)
    return DEFLECTIONS.reduce((sum, [peak, width, height]) => sum + height * Math.exp(-(((intoBeat - peak) / width) ** 2)), 0)
  })
}
