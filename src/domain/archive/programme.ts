/** A health programme that a butler has written for the user. */
export interface ButlerProgrammeDetail {
  name: string
  orgName: string
  createTime: string
  /** HTML. */
  prName: string | null
  /** The attached document. Its size is a text. */
  fileUrl?: string | null
  fileName?: string | null
  fileSize?: string | null
}

/** Its editor encodes an "&" twice, and may leave a written "/n" behind the last line. */
export const programmeTextOf = ({ prName }: ButlerProgrammeDetail) => (prName ?? '').replace(/&amp;/g, '&').replace(/\/n$/, '')
