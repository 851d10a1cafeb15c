/** A human health butler. */
export interface Steward {
  id: number
  realname: string
  /** 1 man, 2 woman, as a number or a text. */
  gender: number | string
  headUrl?: string | null
}
