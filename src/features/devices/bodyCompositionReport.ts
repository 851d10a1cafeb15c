import { ApiModel } from '@/api/model'
import { bodyCompositionHost } from '@/utils/editions'
import { buildUrl, openWebPage } from '@/utils/route'

/** Opens this user's reports at the analyser's vendor. Rejects when the vendor's token can't be had. */
export async function openBodyCompositionReport(user?: { phone?: string, userCode?: string }) {
  const { data: token } = await ApiModel.main.getVisToken({})
  openWebPage(buildUrl(`${bodyCompositionHost}/appAuth/menuCallBack`, { token, mobile: user?.phone, third_uid: user?.userCode }))
}
