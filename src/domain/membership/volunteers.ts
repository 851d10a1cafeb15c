export const REVIEW_STATUS = { PENDING: 0, FAILED: 1, APPROVED: 2 } as const
/** 1 becomes a volunteer here, 2 has been one elsewhere. */
export const APPLY_TYPE = { NEW: 1, EXISTING: 2 } as const

/** What is sent to become a volunteer. The addresses are empty texts where there is no picture. */
export interface VolunteerRequest {
  /** The rights' form sends none: it registers new volunteers only. */
  applyType?: number
  realName: string
  idCard: string
  relation?: string
  certNo?: string
  idCardPortrait?: string
  idCardNationalEmblem?: string
  userPhoto?: string
  serviceSignUrl: string
  commitmentSignUrl: string
  guardianSignUrl: string
  certFiles?: { imageUrl: string }[]
  extraFiles?: { imageUrl: string, name: string, remark: string, fileType: 1 }[]
}

export interface VolunteerApplication extends VolunteerRequest {
  reviewStatus: number
  failReason?: string | null
  /** 1 for a holder of rights. */
  hasEquity: number
  /** "2026-03-09 14:05:00" */
  createTime: string
  /** "1" man, else woman. */
  sex: string
  age: number
}

export interface VolunteerAgreement {
  name: string
  /** HTML. */
  content: string
}

export interface VolunteerIntroduction {
  help_url?: string | null
  info?: string | null
}

/** The two documents that a volunteer signs, in the order of the back end's list. There the foundation's name stands before the title. */
export const VOLUNTEER_DOCUMENTS = [
  { title: '志愿者服务协议', signature: 'serviceSignUrl' },
  { title: '兼职人员任职承诺书', signature: 'commitmentSignUrl' },
] as const
