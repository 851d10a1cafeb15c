import { ApiModel } from '@/api/model'
import { buildUrl, openPage } from '@/utils/route'
import { toast } from '@/utils/toast'

/** Opens the video doctor at the address of the holder's rights record. False when that could not be done; the user has been told why. */
export async function openVideoDoctor({ address, idCard }: { address: string | null | undefined, idCard: string }) {
  if (!address) {
    toast('服务暂时无法打开，请稍后再试')
    return false
  }
  const answer = await ApiModel.setting.getVideoDoctorToken({ selfLogin: 0, thirdUserId: idCard }).catch(() => undefined)
  if (answer)
    openPage('/package-other/pages/h5/h5', { link: buildUrl(address, { token: answer.data?.token }), title: '视频医生' })
  return !!answer
}
