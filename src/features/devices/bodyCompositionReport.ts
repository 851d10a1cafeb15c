import { ApiModel } from '@/api/model'
import { bodyCompositionHost } from '@/utils/editions'
import { watchTopPage } from '@/utils/functions/pages'
import { buildUrl, openWebPage } from '@/utils/route'

/** Opens this user's reports at the analyser's vendor. Rejects when the vendor's token can't be had. */
export async function openBodyCompositionReport(user?: { phone?: string, userCode?: string }) {
  const page = watchTopPage()
  const { data: token } = await ApiModel.main.getVisToken({})
  if (page.isStillThere())
    openWebPage(buildUrl(`${bodyCompositionHost}/appAuth/menuCallBack`, { token, mobile: user?.phone, third_uid: user?.userCode }))
}
