import type { RequestOptions } from './types'

let flags: RequestOptions['custom']

function ask<Answer>(own: typeof flags, load: () => Answer) {
  const former = flags
  flags = { ...former, ...own }
  try {
    return load()
  }
  finally {
    flags = former
  }
}

/** What `load` asks at once shows neither an indicator nor a failure: the page asks by itself, and nobody waits for it. */
export const inBackground = <Answer>(load: () => Answer) => ask({ loading: false, silent: true, inBackground: true }, load)

/** What `load` asks at once shows no indicator over what the user reads. A failure is told: the former figures stay, and must not pass for new ones. */
export const withoutIndicator = <Answer>(load: () => Answer) => ask({ loading: false }, load)

export const backgroundFlags = () => flags
export const isInBackground = () => !!flags?.inBackground
