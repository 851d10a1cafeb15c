import { imgUrl } from '@/utils/envConfig'

/** A human health butler. */
export interface Steward {
  id: number
  realname: string
  /** 1 man, 2 woman, as a number or a text. */
  gender: number | string
  headUrl?: string | null
  avatar?: string | null
  positionName?: string | null
  phone?: string | null
  /** What the butler knows best. */
  intro?: string | null
  experience?: string | null
}

/** A butler's own picture, or the default one. */
export function butlerPicture({ avatar, gender }: { avatar?: string | null, gender?: number | string | null }) {
  return avatar || `${imgUrl}/butler/${String(gender) === '2' ? 'butler_woman' : 'butler_man'}.png`
}
