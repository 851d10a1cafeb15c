import { imgUrl } from '@/utils/envConfig'

/** The services that a code opens, by the `codeType` of the back end. */
export const SERVICE_CODE = { TONGUE: 3, SCREENING: 5, CONSULTATION_CARD: 6, HEALTH_CARD: 8 } as const

/** 2 means exchanged as well. */
export const CODE_STATE = { USABLE: 0, EXCHANGED: 1, EXPIRED: 4, CLOSED: 8 } as const

/** A code for one use of a service, or for an article at a store. */
export interface ServiceCode {
  code: string
  /** See `CODE_STATE`. */
  state: number
  /** The end of its validity; it has none without. */
  effectiveTime?: string | null
  /** When it was exchanged. */
  atime?: string | null
  name?: string | null
}

const LOOKS: Record<number, { name: string, img: string } | undefined> = {
  [SERVICE_CODE.TONGUE]: { name: 'AI舌诊', img: `${imgUrl}/WeChat/images/icon_tongue_right.png` },
  [SERVICE_CODE.SCREENING]: { name: 'AI防癌预警', img: `${imgUrl}/WeChat/images/icon_ai_cancer_right.png` },
  [SERVICE_CODE.CONSULTATION_CARD]: { name: '三甲一卡通', img: `${imgUrl}/WeChat/images/icon_oline_doctor.png` },
  [SERVICE_CODE.HEALTH_CARD]: { name: 'Vantor', img: `${imgUrl}/public/healthServicePackage.png` },
}

/** The name and picture of a kind of code in the lists of rights. The mine tab has shorter names of its own. */
export function serviceCodeLook(codeType?: number) {
  return LOOKS[codeType ?? 0] ?? { name: '服务包', img: `${imgUrl}/WeChat/images/icon_uri_acir_right.png` }
}
