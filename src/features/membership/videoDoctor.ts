import { explainFailure } from '@/api/failure'
import { ApiModel } from '@/api/model'
import { envConfig } from '@/utils/envConfig'
import { watchTopPage } from '@/utils/functions/pages'
import { buildUrl, openPage } from '@/utils/route'
import { storage } from '@/utils/storage'
import { toast } from '@/utils/toast'

interface VideoDoctor {
  /** From the holder's rights record or card, and never from a query: the token goes there. */
  address: string | null | undefined
  idCard: string
  title?: string
  /** The page is also told the user's WeChat id and which app this is. */
  withAccount?: boolean
}

/** Opens the video doctor. False when that could not be done; the user has been told why. */
export async function openVideoDoctor({ address, idCard, title = '视频医生', withAccount }: VideoDoctor) {
  if (!address) {
    toast('服务暂时无法打开，请稍后再试')
    return false
  }
  const page = watchTopPage()
  const answer = await ApiModel.setting.getVideoDoctorToken({ selfLogin: 0, thirdUserId: idCard }).catch(failure => explainFailure(failure, '获取视频医生链接失败'))
  if (answer && page.isStillThere()) {
    const account = withAccount && { openId: storage.get('openID') ?? '', outApiName: envConfig.videoDoctorApiName }
    openPage('/package-other/pages/h5/h5', { link: buildUrl(address, { token: answer.data?.token, ...account }), title })
  }
  return !!answer
}
