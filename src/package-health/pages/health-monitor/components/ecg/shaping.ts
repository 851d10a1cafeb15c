const TRANSITION_SAMPLES = 6
/** Of the full deflection: well above noise, and early on an R wave's way up. */
const TALL_FROM = 0.3

function ease(step: number) {
  const share = Math.min(1, step / TRANSITION_SAMPLES)
  return share * share * (3 - 2 * share)
}

/**
 * Gives a function that takes normalised samples in their order and turns each deflection into a clean spike: it leaves
 * the baseline softly while the signal grows, and glides back as soon as that shrinks, changes its sign or falls silent.
 */
export function createShaper() {
  let lastSourceValue = 0
  let lastAmplitudeTrend = 0
  let lastDisplayValue = 0
  let isAtBaseline = true
  let transitionMode: '' | 'departing' | 'returning' = ''
  let transitionIndex = 0
  let transitionStartValue = 0

  function startReturning() {
    transitionMode = 'returning'
    transitionIndex = 0
    transitionStartValue = lastDisplayValue
    isAtBaseline = false
    return glideBack()
  }

  function glideBack() {
    if (++transitionIndex >= TRANSITION_SAMPLES) {
      transitionMode = ''
      isAtBaseline = true
    }
    return transitionStartValue * (1 - ease(transitionIndex))
  }

  function follow(value: number) {
    if (isAtBaseline) {
      transitionMode = 'departing'
      transitionIndex = 0
      isAtBaseline = false
    }
    if (transitionMode !== 'departing')
      return value
    if (++transitionIndex >= TRANSITION_SAMPLES)
      transitionMode = ''
    return value * ease(transitionIndex)
  }

  function displayValueOf(value: number, trend: number) {
    const hasPeaked = lastAmplitudeTrend > 0 && trend < 0
    lastAmplitudeTrend = trend || lastAmplitudeTrend
    if (transitionMode === 'returning') {
      // An R wave rises and peaks within the glide back from its Q wave, and would be missing from the picture.
      const outgrowsGlide = trend > 0 && Math.abs(value) > Math.max(TALL_FROM, Math.abs(transitionStartValue))
      if (!outgrowsGlide)
        return glideBack()
      transitionMode = ''
      return value
    }
    if (value === 0) {
      lastAmplitudeTrend = 0
      isAtBaseline ||= lastDisplayValue === 0
      return isAtBaseline ? 0 : startReturning()
    }
    if (hasPeaked || Math.sign(value) === -Math.sign(lastSourceValue)) {
      lastAmplitudeTrend = trend
      return startReturning()
    }
    return isAtBaseline && trend <= 0 ? 0 : follow(value)
  }

  return (value: number) => {
    lastDisplayValue = displayValueOf(value, Math.sign(Math.abs(value) - Math.abs(lastSourceValue)))
    lastSourceValue = value
    return lastDisplayValue
  }
}
