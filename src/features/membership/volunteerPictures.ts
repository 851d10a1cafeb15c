import { imgUrl } from '@/utils/envConfig'

/** What a volunteer shows of himself. The first three names are fields of his application. */
export const VOLUNTEER_PICTURES = {
  idCardPortrait: { title: '头像面', missing: '请上传身份证头像面', hint: '上传您身份证头像面', placeholder: `${imgUrl}/WeChat/images/ic_identity_card_front.png` },
  idCardNationalEmblem: { title: '国徽面', missing: '请上传身份证国徽面', hint: '上传您身份证国徽面', placeholder: `${imgUrl}/WeChat/images/ic_identity_card_back.png` },
  userPhoto: { title: '证件照', missing: '请上传证件照', hint: '上传1寸白底照片', placeholder: `${imgUrl}/WeChat/images/ic_portrait_new.png`, strict: true },
  certificate: { title: '志愿者证书', missing: '请上传志愿者证书', hint: '请上传您的证书照片', placeholder: `${imgUrl}/WeChat/images/ic_volunteer_certificate.png` },
} as const
