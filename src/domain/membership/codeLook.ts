import { imgUrl } from '@/utils/envConfig'
import { SERVICE_CODE } from './codes'
import { SERVICE_NAMES } from './membership'

const LOOKS: Record<number, { name: string, img: string } | undefined> = {
  [SERVICE_CODE.TONGUE]: { name: 'AI舌诊', img: `${imgUrl}/WeChat/images/icon_tongue_right.png` },
  [SERVICE_CODE.SCREENING]: { name: 'AI防癌预警', img: `${imgUrl}/WeChat/images/icon_ai_cancer_right.png` },
  [SERVICE_CODE.CONSULTATION_CARD]: { name: '三甲一卡通', img: `${imgUrl}/WeChat/images/icon_oline_doctor.png` },
  [SERVICE_CODE.HEALTH_CARD]: { name: 'Vantor', img: `${imgUrl}/public/healthServicePackage.png` },
}

/** The name and picture of a kind of code in the lists of rights. The mine tab has shorter names of its own. */
export function serviceCodeLook(codeType = 0) {
  return LOOKS[codeType] ?? { name: `${SERVICE_NAMES[codeType] ?? ''}服务包`, img: `${imgUrl}/WeChat/images/icon_uri_acir_right.png` }
}
