/** A stored photo or, with a name, a document. */
export interface ExecAttachment {
  id?: number
  url: string
  name?: string
  /** The size of a document, as a text. */
  remark?: string
  isUpload?: boolean
  isLocal?: boolean
}

/** How a person carried out a plan on one occasion. */
export interface ExecRecord {
  dietId?: number | string
  /** "YYYY-MM-DD HH:mm:ss", or empty. */
  mealTime: string
  mealExplain: string
  sleepExec: string
  sportExec: string
  /** An edit sends only what it adds. */
  imgList: ExecAttachment[]
}
