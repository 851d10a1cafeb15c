let isOn = false

/** What `load` asks at once shows neither an indicator nor a failure: the page asks by itself, and nobody waits for it. */
export function inBackground(load: () => unknown) {
  isOn = true
  try {
    return load()
  }
  finally {
    isOn = false
  }
}

export const backgroundFlags = () => isOn ? { loading: false, silent: true, inBackground: true } : undefined
