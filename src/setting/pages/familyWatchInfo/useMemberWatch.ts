import type { FamilyMember, FamilyMemberInfo } from '@/domain/family/family'
import { onLoad } from '@dcloudio/uni-app'
import { computed } from 'vue'
import { ApiModel } from '@/api/model'
import { useLoaded } from '@/hooks/useLoaded'
import { imgUrl } from '@/utils/envConfig'
import { readJsonQuery, readQuery } from '@/utils/route'

const WATCH_PICTURES: Record<string, string> = {
  X1: 'icon_x1',
  X2: 'icon_4g_x2',
  A3: 'icon_4g_a3',
  U32: 'icon__u32',
  H18: 'icon_h18',
  A2: 'icon_a2',
  T1: 'icon_T1',
  T2: 'icon_T2',
  ZE12: 'icon_ze12',
}

/** Nothing for a member without a watch. A `watchType` of 0 is a Bluetooth watch. */
export function watchOf({ watchType, deviceType, watchName, deviceId, adornState }: FamilyMemberInfo) {
  if (watchType === '' || Number(watchType ?? -1) === -1)
    return undefined
  const lines = [`设备名称：${watchName ?? ''}`, `设备编号: ${deviceId ?? ''}`]
  if (deviceType !== 'U32')
    lines.push(`实时状态：${adornState ?? ''}`)
  return { picture: `${imgUrl}/WeChat/images/${WATCH_PICTURES[deviceType ?? ''] ?? WATCH_PICTURES.X1}.png`, lines }
}

export function useMemberWatch() {
  let member: FamilyMember | undefined
  const { data: info, status, load } = useLoaded(async () =>
    member ? ApiModel.setting.getFamilyInfo({ id: member.id, userId: member.userJointId }) : { data: null })

  onLoad((query) => {
    member = readJsonQuery(readQuery(query).bean)
    load()
  })

  return { info, memberWatch: computed(() => info.value && watchOf(info.value)), status, load }
}
