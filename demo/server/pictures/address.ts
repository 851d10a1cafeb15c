/** What a picture is for, which decides its shape and ground. */
export type PictureKind = 'avatar' | 'icon' | 'cover' | 'goods' | 'banner'

/**
 * The address of a drawn picture, for the answers of the back end. `icon` is a name of the
 * fluent-emoji-flat set, such as 'red-heart'; a banner also shows its `title` and `subtitle`.
 */
export function picture(kind: PictureKind, icon: string, texts: { title?: string, subtitle?: string } = {}) {
  const query = new URLSearchParams(texts).toString()
  return `/mobile/static/drawn/${kind}/${icon}.png${query && `?${query}`}`
}

/** The address of an ECG strip at a heart rate. */
export const ecgPicture = (heartRate: number) => `/mobile/static/ecg/${heartRate}.png`

/** The address of a limb with an acupoint marked, such as 'neiguan'. */
export const acupointPicture = (point: string) => `/mobile/static/acupoint_${point}.png`

export const assessmentPicture = (state: 'modelling' | 'unknown' | 'healthy' | 'strained' | 'ill') => `/mobile/static/assessed_${state}.png`
